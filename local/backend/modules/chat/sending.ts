import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, list, oneOf, type RowOf, text, time, uuid } from '../../core/schema.ts';
import { isSilenced } from '../audio/listenerChat.ts';
import { type Channel, canSendIn, channels, communities, may } from '../communities/communities.ts';
import { mayWriteEmojisIn } from '../creator/channelEmojis.ts';
import { mayTidyBeside, mayWriteBeside } from '../meetings/besideMeeting.ts';
import { excerptOf } from '../notifications/excerpt.ts';
import { notifications, notify } from '../notifications/notifications.ts';
import { nameOf } from '../people/profiles.ts';
import { attachTo, mayAttach } from './attachments.ts';
import { content_mentions, recordMentions } from './mentions.ts';
import { type Message, messages, placeOf, requireMessage } from './messages.ts';
import { feed_message_publications, touchFeedEntry } from './publications.ts';
import { tellListeners } from './tellListeners.ts';

const longestBody = 4000;

function readBody(db: Database, given: string, community_id: string, mayBeEmpty = false): string {
  const body = given.trim();
  const limit = Number(db(communities).get(community_id)?.type_settings.maxMessageLength ?? longestBody);
  if (!(body || mayBeEmpty) || body.length > limit) fail('MESSAGE_BODY_INVALID', '23514');
  return body;
}

const mayWriteIn = (db: Database, channel: Channel, author: string): boolean =>
  canSendIn(db, channel, author) && !isSilenced(db, channel.id, author);

interface Draft {
  body: string;
  client_message_id: string;
  reply_to_message_id?: string | null;
  thread_id?: string;
  attachments?: string[];
  /** Something else hangs on it, so that it needs no words. */
  mayBeWordless?: boolean;
  /** The meeting that the author is in lets them write, and send pictures. */
  isBesideMeeting?: boolean;
}

/** Repeating a send whose reply was lost gives the message that the first attempt stored. */
export function postMessage(db: Database, author_id: string, channel: Channel | undefined, draft: Draft): Message {
  if (!channel || !(draft.isBesideMeeting || mayWriteIn(db, channel, author_id)))
    return fail('MESSAGE_SEND_FORBIDDEN', '42501');
  const { client_message_id, reply_to_message_id = null, thread_id = null, attachments = [] } = draft;
  const { id: channel_id, community_id } = channel;
  const sent = client_message_id && db(messages).find({ author_id, client_message_id });
  if (sent) return sent.channel_id === channel_id ? sent : fail('MESSAGE_IDEMPOTENCY_CONFLICT', '23505');

  const answered = reply_to_message_id ? db(messages).get(reply_to_message_id) : undefined;
  if (reply_to_message_id && answered?.channel_id !== channel_id) fail('MESSAGE_REPLY_INVALID', '23514');
  if (attachments.length && !mayAttach(db, channel, author_id, draft.isBesideMeeting)) {
    fail('MESSAGE_ATTACHMENT_FORBIDDEN', '42501');
  }
  const body = readBody(db, draft.body, community_id, draft.mayBeWordless);
  if (!mayWriteEmojisIn(db, body, author_id)) fail('CHANNEL_EMOJI_LOCKED');
  const [last] = db(messages).page(
    { channel_id },
    {
      orderBy: 'sequence',
      descending: true,
      filter: row => row.sequence !== null,
      limit: 1,
    },
  );
  const message = db(messages).insert({
    community_id,
    channel_id,
    author_id,
    body,
    client_message_id: client_message_id || null,
    sequence: (last?.sequence ?? 0) + 1,
    reply_to_message_id,
    thread_id,
  });
  attachTo(db, message.id, author_id, attachments);
  recordMentions(db, message);
  if (answered) tellAnswered(db, message, answered);
  if (!thread_id) tellListeners(db, message, channel);
  return message;
}

export function tellAnswered(db: Database, message: Message, answered: Message): void {
  const recipient_id = answered.author_id;
  if (db(content_mentions).has({ source_id: message.id, mentioned_user_id: recipient_id })) return;
  notify(db, {
    ...placeOf(db, message),
    recipient_id,
    actor_id: message.author_id,
    notification_type: 'reply_received',
    category: 'reply',
    title: `${nameOf(db, message.author_id)} replied to you`,
    preview: excerptOf(message.body),
    source_event_id: `reply:${message.id}`,
    created_at: message.created_at,
  });
}

const sent = {
  target_community_id: uuid,
  target_channel_id: uuid,
  message_body: text,
  target_client_message_id: text.default(''),
  target_reply_to_message_id: uuid.null,
  target_attachment_ids: list(uuid).default(() => []),
};

export const send_text_message_idempotent = rpc(sent, ({ db, me }, args) => [sendToChannel(db, me, args)]);

export const send_channel_message_with_audience_v1 = rpc(
  { ...sent, target_feed_audience: oneOf('community', 'public') },
  ({ db, me }, args) => {
    const message = sendToChannel(db, me, args);
    // To their community people speak in the channel itself.
    if (args.target_feed_audience === 'public') {
      db(feed_message_publications).upsert({ message_id: message.id, publisher_id: me });
    }
    return [message];
  },
);

function sendToChannel(db: Database, author: string, args: RowOf<typeof sent>): Message {
  const channel = db(channels).find({ id: args.target_channel_id, community_id: args.target_community_id });
  return postMessage(db, author, channel, {
    body: args.message_body,
    client_message_id: args.target_client_message_id,
    reply_to_message_id: args.target_reply_to_message_id,
    attachments: args.target_attachment_ids,
  });
}

/** Another window's change since `expected` wins; the caller reads it before trying again. */
function requireUnchanged(message: Message, expected: string | null): void {
  if (message.deleted_at) fail('MESSAGE_DELETED_CONFLICT');
  if (message.edited_at !== expected) fail('MESSAGE_VERSION_CONFLICT');
}

export const edit_message_with_version = rpc(
  { target_message_id: uuid, next_body: text, expected_edited_at: time.null },
  ({ db, me }, args) => {
    const { message, channel } = requireMessage(db, args.target_message_id, me);
    const mayWrite = mayWriteIn(db, channel, me) || mayWriteBeside(db, channel.id, me);
    if (message.author_id !== me || !mayWrite) fail('MESSAGE_EDIT_FORBIDDEN', '42501');
    requireUnchanged(message, args.expected_edited_at);
    const body = readBody(db, args.next_body, message.community_id);
    const edited = db(messages).update({ id: message.id }, { body, edited_at: currentTime() });
    for (const row of edited) recordMentions(db, row);
    touchFeedEntry(db, message.id);
    db(notifications).update({ message_id: message.id }, { preview: excerptOf(body) });
    return edited;
  },
);

export const delete_message_with_version = rpc(
  { target_message_id: uuid, expected_edited_at: time.null },
  ({ db, me }, args) => {
    const { message, channel } = requireMessage(db, args.target_message_id, me);
    const { community_id } = message;
    const mayTidy =
      may(db, me, 'moderateMessages', { community_id, channel }) ||
      mayTidyBeside(db, channel.id, message.created_at, me);
    if (message.author_id !== me && !mayTidy) {
      fail('MESSAGE_DELETE_FORBIDDEN', '42501');
    }
    requireUnchanged(message, args.expected_edited_at);
    const deleted_at = currentTime();
    // Nobody goes on reading in the inbox what is gone from the channel.
    db(notifications).update({ message_id: message.id }, { deleted_at, preview: '', safe_metadata: {} });
    db(content_mentions).delete({ source_id: message.id });
    db(feed_message_publications).delete({ message_id: message.id });
    return db(messages).update({ id: message.id }, { body: '', deleted_at });
  },
);
