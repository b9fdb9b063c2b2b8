import { ask } from '#core/backend/ask.ts';
import { isUnclear } from '#core/backend/keepRequestId.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { settleOnce } from '#core/backend/settle.ts';
import { failure, renameRefusal, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';
import { CHANNEL_MESSAGE_COLUMNS, type ChannelMessageRow } from '../channelMessage.ts';
import type { MessageVersion } from '../messageService.ts';

const now = () => new Date().toISOString();
const refusals = {
  edit: failure('MESSAGE_EDIT_FAILED', 'Could not edit message.'),
  delete: failure('MESSAGE_DELETE_FAILED', 'Could not delete message.'),
};

/** Stores a new text, unless another window changed the message since the given version. */
export async function storeEdit(
  getClient: ServiceBackend['getClient'],
  { messageId, expectedEditedAt = null, body }: MessageVersion & { readonly body: string },
): Promise<ServiceResult<{ id: string; body: string; editedAt: string }>> {
  const edit = { target_message_id: messageId, next_body: body.trim(), expected_edited_at: expectedEditedAt };
  const answer = await change(getClient, 'edit_message_with_version', edit, refusals.edit);
  const edited = await settleOnce(answer, async () => {
    const found = await ask(
      getClient,
      client => client.from('messages').select<string, ChannelMessageRow>(CHANNEL_MESSAGE_COLUMNS).eq('id', messageId),
      refusals.edit,
      rows => rows.find(row => row.body === edit.next_body && !row.deleted_at),
    );
    return found.ok ? found.data : undefined;
  });
  if (!edited.ok)
    return renameRefusal(edited, {
      MESSAGE_VERSION_CONFLICT: 'MESSAGE_EDIT_CONFLICT',
      MESSAGE_EDIT_FORBIDDEN: refusals.edit.error.code,
    });
  const { id, body: stored, edited_at } = edited.data;
  return { ok: true, data: { id, body: stored, editedAt: edited_at ?? now() } };
}

/** A message that another window has deleted counts as deleted. */
export async function storeDeletion(
  getClient: ServiceBackend['getClient'],
  { messageId: id, expectedEditedAt = null }: MessageVersion,
): Promise<ServiceResult<{ id: string; deletedAt: string }>> {
  const message = { target_message_id: id, expected_edited_at: expectedEditedAt };
  const remove = () => change(getClient, 'delete_message_with_version', message, refusals.delete);
  const first = await remove();
  // To ask once more changes nothing, and tells whether it is gone.
  const deleted = isUnclear(first) ? await remove() : first;
  if (deleted.ok) return { ok: true, data: { id, deletedAt: deleted.data.deleted_at ?? now() } };
  if (deleted.error.code === 'MESSAGE_DELETED_CONFLICT') return { ok: true, data: { id, deletedAt: now() } };
  return renameRefusal(deleted, {
    MESSAGE_VERSION_CONFLICT: 'MESSAGE_DELETE_CONFLICT',
    MESSAGE_DELETE_FORBIDDEN: refusals.delete.error.code,
  });
}

const change = (getClient: ServiceBackend['getClient'], procedure: string, args: object, failed: ServiceFailure) =>
  ask(
    getClient,
    client => client.rpc(procedure, args),
    failed,
    (rows: ChannelMessageRow[] | null) => rows?.[0],
  );
