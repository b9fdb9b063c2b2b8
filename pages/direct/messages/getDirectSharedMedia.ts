import type { WorkspaceAttachment } from '#chat/history/workspaceMessage.ts';
import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type DirectAttachmentRow, mapDirectAttachmentRow } from '../records/directAttachment.ts';
import { toWorkspaceAttachment } from './toWorkspaceAttachment.ts';

const most = 100;
const refusal = failure('REQUEST_FAILED', 'Shared media could not be loaded.');

/** The pictures and videos of a conversation, the newest first. */
export const getDirectSharedMedia = (
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  conversationId: string,
): Promise<ServiceResult<readonly WorkspaceAttachment[]>> =>
  ask(
    getClient,
    client =>
      client.rpc('list_direct_shared_media', {
        target_conversation_id: conversationId,
        before_created_at: null,
        before_attachment_id: null,
        result_limit: most,
      }),
    refusal,
    (rows: DirectAttachmentRow[] | null) =>
      (rows ?? [])
        .map(row => toWorkspaceAttachment(mapDirectAttachmentRow(row)))
        .filter(({ type }) => type === 'image' || type === 'video'),
  );
