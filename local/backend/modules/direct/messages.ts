import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, fail, int, json, text, time, uuid } from '../../core/schema.ts';
import { requireEligible } from '../account/eligibility.ts';
import { excerptOf } from '../notifications/excerpt.ts';
import { notifications, notify } from '../notifications/notifications.ts';
import { nameOf } from '../people/profiles.ts';
import { areApart } from '../people/relations.ts';
import {
  type DirectMessage,
  direct_conversation_participants,
  direct_conversations,
  direct_message_attachments,
  direct_messages,
  isCutOff,
  type SentFile,
  takesPart,
} from './conversations.ts';
import { isOwnFile } from './media.ts';

const longestBody = 4000;

/** Newest first, before the message that the caller already has. */
export const list_direct_messages = rpc(
  { target_conversation_id: uuid, before_created_at: time.null, before_message_id: uuid.null, result_limit: int },
  (
    { db, me },
    { target_conversation_id: conversation_id, before_created_at: before, before_message_id, result_limit },
  ) => {
    if (!takesPart(db, conversation_id, me)) return fail('DM_READ_FORBIDDEN', '42501');
    const isOlder = ({ created_at, id }: DirectMessage) =>
      !before || !before_message_id || created_at < before || (created_at === before && id < before_message_id);
    const limit = Math.min(result_limit, 101);
    return db(direct_messages).page(
      { conversation_id },
      { orderBy: 'created_at', descending: true, filter: isOlder, limit },
    );
  },
);

export const send_direct_message_v3 = rpc(
  {
    target_conversation_id: uuid,
    message_body: text,
    target_client_message_id: text,
    target_reply_to_message_id: uuid.null,
    target_attachments: json<SentFile[]>().default(() => []),
  },
  (ctx, args) =>
    postDirectMessage(ctx, {
      conversation_id: args.target_conversation_id,
      body: args.message_body.trim(),
      client_message_id: args.target_client_message_id,
      reply_to_message_id: args.target_reply_to_message_id,
      files: args.target_attachments,
    }),
);

interface Draft {
  readonly conversation_id: string;
  readonly body: string;
  readonly client_message_id: string;
  readonly reply_to_message_id?: string | null;
  readonly files?: readonly SentFile[];
  /** Something else hangs on it, so that it needs no words. */
  readonly mayBeWordless?: boolean;
}

/** Repeating a send whose reply was lost gives the message that the first attempt stored. */
export function postDirectMessage(ctx: Ctx, draft: Draft): DirectMessage {
  const { db, me: author_id } = ctx;
  requireEligible(db, author_id);
  const { conversation_id, body, client_message_id, reply_to_message_id = null, files = [] } = draft;
  const own = db(direct_conversation_participants).find({ conversation_id, user_id: author_id });
  const peer = peerOf(db, conversation_id, author_id);
  if (!own || !peer || areApart(db, author_id, peer.user_id)) return fail('DM_SEND_FORBIDDEN', '42501');
  // Before the limit: it must not refuse the repeat of the very message that reached it.
  const sent = db(direct_messages).find({ author_id, client_message_id });
  if (sent) return sent;
  const isAnswered = own.acceptance_state === 'accepted' && peer.acceptance_state === 'accepted';
  const hasKnocked = db(direct_messages).has({ conversation_id });
  if (!isAnswered && (own.acceptance_state === 'pending' || hasKnocked)) return fail('DM_REQUEST_NOT_ACCEPTED');

  if (!(body || draft.mayBeWordless) || body.length > longestBody || files.length > 4) {
    fail('DM_MESSAGE_INVALID', '23514');
  }
  const message = db(direct_messages).insert({
    conversation_id,
    author_id,
    body,
    client_message_id,
    reply_to_message_id,
  });
  for (const { id, storage_path, file_name, mime_type, size_bytes, width, height } of files) {
    if (!isOwnFile(ctx, conversation_id, storage_path)) fail('DM_ATTACHMENT_INVALID', '23514');
    const file = { id, message_id: message.id, url: storage_path, storage_path, file_name, mime_type, width, height };
    db(direct_message_attachments).insert({ ...file, size_bytes, file_size: size_bytes });
  }
  db(direct_conversations).update({ id: conversation_id }, { updated_at: message.created_at });
  // A conversation that somebody had put away comes back with the next message.
  db(direct_conversation_participants).update({ conversation_id }, { archived_at: null });
  if (!(peer.muted_until && peer.muted_until > currentTime())) tellDirectly(db, message, peer.user_id);
  return message;
}

export function peerOf(db: Database, conversation_id: string, user: string) {
  const both = db(direct_conversation_participants).where({ conversation_id });
  return both.find(participant => participant.user_id !== user);
}

const sourceOf = (message_id: string) => `dm:${message_id}`;

export function tellDirectly(
  db: Database,
  { conversation_id, author_id, body, created_at, id }: DirectMessage,
  recipient_id: string,
) {
  const author = nameOf(db, author_id);
  const preview = excerptOf(body ?? '');
  notify(db, {
    recipient_id,
    actor_id: author_id,
    notification_type: 'dm_received',
    category: 'dm',
    title: author,
    preview,
    context_kind: 'dm',
    context_label: 'Corvela',
    deep_link: `zuvan://dm/${conversation_id}`,
    source_event_id: sourceOf(id),
    resource_id: conversation_id,
    created_at,
    safe_metadata: { actor_display_name: author, actor_user_id: author_id, message_preview: preview, conversation_id },
  });
}

function requireOwn(db: Database, message_id: string, author: string): DirectMessage {
  const message = db(direct_messages).get(message_id);
  if (message?.author_id !== author || message.deleted_at) return fail('DM_EDIT_FORBIDDEN', '42501');
  return message;
}

export const edit_direct_message = rpc({ target_message_id: uuid, message_body: text }, ({ db, me }, args) => {
  const { id } = requireOwn(db, args.target_message_id, me);
  if (isCutOff(db, id, me)) fail('DM_EDIT_FORBIDDEN', '42501');
  const body = args.message_body.trim();
  if (!body || body.length > longestBody) fail('DM_MESSAGE_INVALID', '23514');
  const edited_at = currentTime();
  db(notifications).update({ source_event_id: sourceOf(id) }, { preview: excerptOf(body) });
  return db(direct_messages).update({ id }, { body, edited_at, updated_at: edited_at })[0];
});

export const delete_direct_message = rpc({ target_message_id: uuid }, ({ db, me }, args) => {
  const { id } = requireOwn(db, args.target_message_id, me);
  const deleted_at = currentTime();
  // Nobody goes on reading in the inbox what is gone from the conversation.
  db(notifications).update({ source_event_id: sourceOf(id) }, { deleted_at, preview: '', safe_metadata: {} });
  db(direct_message_attachments).delete({ message_id: id });
  return db(direct_messages).update({ id }, { body: null, deleted_at, updated_at: deleted_at })[0];
});
