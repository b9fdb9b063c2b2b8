import type { SupabaseClient } from '@supabase/supabase-js';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { ChannelMessageRow } from '../channelMessage.ts';
import type { MessageVersion } from '../messageService.ts';

const now = () => new Date().toISOString();

/** Stores a new text, unless another window changed the message since the given version. */
export async function editMessage(
  client: SupabaseClient,
  { messageId, expectedEditedAt = null, body }: MessageVersion & { readonly body: string },
): Promise<ServiceResult<{ id: string; body: string; editedAt: string }>> {
  const { row, reason } = await change(client, 'edit_message_with_version', {
    target_message_id: messageId,
    next_body: body.trim(),
    expected_edited_at: expectedEditedAt,
  });
  if (row) return { ok: true, data: { id: row.id, body: row.body, editedAt: row.edited_at ?? now() } };
  if (reason.includes('MESSAGE_VERSION_CONFLICT')) {
    const message = 'This message changed in another window. Review your draft and retry.';
    return failure('MESSAGE_EDIT_CONFLICT', message);
  }
  if (reason.includes('MESSAGE_DELETED_CONFLICT')) {
    return failure('MESSAGE_DELETED_CONFLICT', 'This message was deleted in another window.');
  }
  return failure('MESSAGE_EDIT_FAILED', 'Could not edit message.');
}

/** A message that another window has deleted counts as deleted. */
export async function deleteMessage(
  client: SupabaseClient,
  { messageId, expectedEditedAt = null }: MessageVersion,
): Promise<ServiceResult<{ id: string; deletedAt: string }>> {
  const { row, reason } = await change(client, 'delete_message_with_version', {
    target_message_id: messageId,
    expected_edited_at: expectedEditedAt,
  });
  if (row || reason.includes('MESSAGE_DELETED_CONFLICT')) {
    return { ok: true, data: { id: messageId, deletedAt: row?.deleted_at ?? now() } };
  }
  if (reason.includes('MESSAGE_VERSION_CONFLICT')) {
    const message = 'This message changed in another window. Review it before deleting.';
    return failure('MESSAGE_DELETE_CONFLICT', message);
  }
  return failure('MESSAGE_DELETE_FAILED', 'Could not delete message.');
}

async function change(client: SupabaseClient, procedure: string, args: object) {
  const { data, error } = await client.rpc(procedure, args);
  const [row] = (data ?? []) as ChannelMessageRow[];
  return { row, reason: error?.message ?? '' };
}
