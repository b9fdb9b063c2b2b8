import type { Database } from '../../core/database.ts';
import type { Ctx } from '../../core/module.ts';
import { currentTime, fail, type Row } from '../../core/schema.ts';
import { excerptOf } from '../notifications/excerpt.ts';
import { notify } from '../notifications/notifications.ts';
import { nameOf } from '../people/profiles.ts';
import type { SentFile } from './conversations.ts';
import { group_conversation_members, group_conversations, group_messages, groupMediaBucket } from './groups.ts';
import { isOwnFile } from './media.ts';

const longestBody = 4000;
const mostFiles = 4;

/** Whoever repeats a request has its message stored once. */
export function sendToGroup(ctx: Ctx, group_id: string, { requestId, ...details }: Record<string, unknown>): void {
  const { db, me: author_id, storage } = ctx;
  const request_id = String(requestId);
  if (db(group_messages).has({ author_id, request_id })) return;
  const body = typeof details.body === 'string' ? details.body.trim() : '';
  const voice_path = typeof details.path === 'string' ? details.path : null;
  const attachments = (Array.isArray(details.attachments) ? details.attachments : []) as SentFile[];
  const isEmpty = !body && !voice_path && !attachments.length;
  if (isEmpty || body.length > longestBody || attachments.length > mostFiles) fail('DM_MESSAGE_INVALID', '23514');
  const isOwnVoice =
    !voice_path || (voice_path.startsWith(`${group_id}/${author_id}/`) && storage.has(groupMediaBucket, voice_path));
  const isReadable = ({ mime_type, storage_path }: SentFile) =>
    typeof mime_type === 'string' && isOwnFile(ctx, group_id, String(storage_path));
  if (!isOwnVoice || !attachments.every(isReadable)) fail('DM_ATTACHMENT_INVALID', '23514');
  const message = db(group_messages).insert({ group_id, author_id, request_id, body, voice_path, attachments });
  db(group_conversations).update({ id: group_id }, { updated_at: message.created_at });
  tellGroup(db, message);
}

/** Tells those who want to hear of it, as of a message between two. */
export function tellGroup(db: Database, message: Row<typeof group_messages>): void {
  const { id, group_id, author_id, created_at, voice_path, attachments } = message;
  const files = `Shared ${attachments.length} media attachment${attachments.length === 1 ? '' : 's'}.`;
  const body = message.body || (voice_path ? 'Voice message' : files);
  const name = db(group_conversations).get(group_id)?.name ?? '';
  const author = nameOf(db, author_id);
  const preview = excerptOf(`${author}: ${body}`);
  for (const { user_id, muted_until } of db(group_conversation_members).where({ group_id })) {
    if (muted_until && muted_until > currentTime()) continue;
    notify(db, {
      recipient_id: user_id,
      actor_id: author_id,
      notification_type: 'dm_received',
      category: 'dm',
      title: name,
      preview,
      context_kind: 'dm',
      context_label: 'Corvela',
      deep_link: `zuvan://dm/${group_id}`,
      source_event_id: `dm:${id}`,
      resource_id: group_id,
      created_at,
      safe_metadata: {
        actor_display_name: name,
        actor_user_id: author_id,
        message_preview: preview,
        conversation_id: group_id,
      },
    });
  }
}
