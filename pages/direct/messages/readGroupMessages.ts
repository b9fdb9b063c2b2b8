import type { WorkspaceAttachment, WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import type { ChannelMessage } from '#chat/messages/channelMessage.ts';
import type { MessagePage, MessageQuery } from '#chat/messages/messagePage.ts';
import { limitMarks } from '#core/values/limitMarks.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { GroupOperations } from '../groups/groupOperations.ts';
import { mapDirectAttachmentRow } from '../records/directAttachment.ts';
import type { GroupMessage, GroupThread } from '../records/groupConversation.ts';
import { groupPlace, toSequence } from './directPlace.ts';
import { toWorkspaceAttachment } from './toWorkspaceAttachment.ts';

/** What was said in groups. The backend tells the newest messages alone, and their files along with them. */
export function createGroupMessageReader({ readGroupDmWorkspace }: Pick<GroupOperations, 'readGroupDmWorkspace'>) {
  const extras = new Map<string, Partial<WorkspaceMessage>>();
  return {
    async listMessages({ channelId: groupId }: MessageQuery): Promise<ServiceResult<MessagePage>> {
      const answer = await readGroupDmWorkspace<GroupThread>('read', groupId);
      if (!answer.ok) return answer;
      const { messages } = answer.data;
      for (const message of messages) extras.set(message.id, { attachments: listFiles(message) });
      const items = messages.map(message => toChannelMessage(groupId, message));
      return {
        ok: true,
        data: { items, nextCursor: null, previousCursor: null, hasMore: false, limit: items.length },
      };
    },
    /** Undefined for messages of other conversations. */
    findExtras(messageIds: readonly string[]) {
      const found = new Map<string, Partial<WorkspaceMessage>>();
      for (const id of messageIds) {
        const known = extras.get(id);
        if (known) found.set(id, known);
      }
      return found.size ? { found, isWhole: true } : undefined;
    },
  };
}

const toChannelMessage = (groupId: string, { id, author_id, body, created_at }: GroupMessage): ChannelMessage => ({
  ...groupPlace(groupId),
  id,
  authorId: author_id,
  body: limitMarks(body),
  clientMessageId: null,
  sequence: toSequence(created_at),
  createdAt: created_at,
  editedAt: null,
  deletedAt: null,
  replyToMessageId: null,
  threadId: null,
});

/** What was spoken is a file like the others. */
export function listFiles({ id, created_at, voicePath, attachments = [] }: GroupMessage): WorkspaceAttachment[] {
  const spoken = { id: voicePath ?? '', storage_path: voicePath ?? '', file_name: '', mime_type: 'audio/webm' };
  const files = voicePath ? [...attachments, { ...spoken, size_bytes: 0, width: null, height: null }] : attachments;
  return files.map(file =>
    toWorkspaceAttachment(
      mapDirectAttachmentRow({ ...file, message_id: id, url: null, file_size: file.size_bytes, created_at }),
    ),
  );
}
