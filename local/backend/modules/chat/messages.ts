import type { Database } from '../../core/database.ts';
import { fail, id, int, now, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { type Channel, canViewChannel, channels, communities } from '../communities/communities.ts';
import { meetingBeside } from '../meetings/besideMeeting.ts';
import { areApart } from '../people/relations.ts';

/** Written through procedures only. A deleted message keeps its row, so that it can show as deleted, but not its text. */
export const messages = table(
  {
    id,
    community_id: uuid.refs('communities', 'cascade'),
    channel_id: uuid.refs('channels', 'cascade'),
    author_id: uuid.refs('profiles', 'cascade'),
    body: text,
    client_message_id: text.null,
    /** Messages from before there were sequences have none, and are the oldest. */
    sequence: int.null,
    created_at: now,
    edited_at: time.null,
    deleted_at: time.null,
    reply_to_message_id: uuid.null.refs('messages', 'set null'),
    thread_id: uuid.null.refs('message_threads', 'cascade'),
    webhook_id: uuid.null,
    webhook_name: text.null,
  },
  {
    unique: [['author_id', 'client_message_id']],
    read: (message, who, db): boolean =>
      (canViewChannel(db, channelOf(db, message), who.uid) && !isKeptApart(db, message, who.uid)) ||
      isForGuest(db, message, who.uid),
  },
);
export type Message = Row<typeof messages>;

/** Among the listeners of a station, people who have blocked each other meet nothing of the other. */
const isKeptApart = (db: Database, { community_id, author_id }: Message, reader: string | null): boolean =>
  reader !== null && db(communities).get(community_id)?.kind === 'radio' && areApart(db, author_id, reader);

/** Guests of a meeting read what is written while it goes on, and nothing from before. */
function isForGuest(db: Database, { channel_id, created_at }: Message, reader: string | null): boolean {
  const meeting = meetingBeside(db, channel_id, reader);
  return meeting !== undefined && created_at >= meeting.started_at;
}

function channelOf(db: Database, message: Message): Channel {
  return db(channels).get(message.channel_id) ?? fail('CHANNEL_NOT_FOUND');
}

export function isReadable(db: Database, message_id: string, viewer: string | null): boolean {
  const message = db(messages).get(message_id);
  return message !== undefined && isSeenBy(db, message, channelOf(db, message), viewer);
}

const isSeenBy = (db: Database, message: Message, channel: Channel, viewer: string | null): boolean =>
  canViewChannel(db, channel, viewer) || isForGuest(db, message, viewer);

/** The message and its channel, or a refusal that doesn't tell whether the message exists. */
export function requireMessage(
  db: Database,
  message_id: string,
  viewer: string,
): { message: Message; channel: Channel } {
  const message = db(messages).get(message_id);
  const channel = message && channelOf(db, message);
  if (!message || !channel || !isSeenBy(db, message, channel, viewer)) return fail('MESSAGE_NOT_FOUND', '42501');
  return { message, channel };
}

/** What a notice about a message says of its place. */
export function placeOf(db: Database, { id: message_id, community_id, channel_id }: Message) {
  return {
    community_id,
    channel_id,
    message_id,
    context_kind: 'channel',
    context_label: `${db(communities).get(community_id)?.name} · #${db(channels).get(channel_id)?.name}`,
    deep_link: `zuvan://community/${community_id}/channel/${channel_id}/message/${message_id}`,
  };
}
