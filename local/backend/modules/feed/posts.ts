import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, now, table, uuid } from '../../core/schema.ts';
import { content_mentions } from '../chat/mentions.ts';
import { isReadable, type Message, messages } from '../chat/messages.ts';
import { feed_message_publications } from '../chat/publications.ts';
import { read_states } from '../chat/unread.ts';
import { communities, isMember, membership } from '../communities/communities.ts';
import { areApart, follows } from '../people/relations.ts';

/** Whether somebody finds this message in their home feed: it names them, or is offered to people like them. */
export function isInFeed(db: Database, message_id: string, reader: string): boolean {
  const message = db(messages).get(message_id);
  if (!message || message.deleted_at || !isReadable(db, message_id, reader)) return false;
  const { author_id, community_id } = message;
  if (areApart(db, reader, author_id)) return false;
  if (db(content_mentions).has({ source_id: message_id, mentioned_user_id: reader })) return true;
  const isNear = isMember(db, community_id, reader) || follows(db, reader, author_id);
  return isNear && db(feed_message_publications).has({ message_id });
}

/** The newest first. */
export function feedOf(db: Database, reader: string): Message[] {
  const named = db(content_mentions).where({ mentioned_user_id: reader });
  const published = db(feed_message_publications).where();
  const ids = new Set([...named.map(mention => mention.source_id), ...published.map(post => post.message_id)]);
  return [...ids]
    .filter(message => isInFeed(db, message, reader))
    .map(message => db(messages).need(message))
    .sort((one, other) => compare(other, one));
}

type Moment = Pick<Message, 'created_at' | 'id'>;
export const compare = (one: Moment, other: Moment): number =>
  one.created_at.localeCompare(other.created_at) || one.id.localeCompare(other.id);

/** Publishing shows a message to nobody who couldn't read it before. */
export const mark_feed_post = rpc({ target_message_id: uuid }, ({ db, me }, { target_message_id: message_id }) => {
  const message = db(messages).get(message_id);
  const community = message && db(communities).get(message.community_id);
  if (message?.author_id !== me || message.deleted_at || community?.visibility === 'secret') {
    return fail('FEED_POST_FORBIDDEN', '42501');
  }
  publish(db, message);
  return true;
});

export function publish(db: Database, { id: message_id, author_id: publisher_id, created_at }: Message): void {
  if (db(feed_message_publications).has({ message_id })) return;
  db(feed_message_publications).insert({ message_id, publisher_id, created_at, updated_at: created_at });
}

/** Single posts that somebody has read at home without going to their channel. */
export const feed_read_marks = beyond(
  table(
    { user_id: uuid.pk.refs('profiles', 'cascade'), message_id: uuid.pk.refs('messages', 'cascade'), created_at: now },
    { read: (mark, who) => mark.user_id === who.uid },
  ),
);

/** Without it what somebody has read at home is known to one device alone. */
export const mark_feed_item_read_v1 = beyond(
  rpc({ target_message_id: uuid }, ({ db, me }, { target_message_id }) => {
    if (!isInFeed(db, target_message_id, me)) fail('MESSAGE_NOT_FOUND', '42501');
    db(feed_read_marks).upsert({ user_id: me, message_id: target_message_id, created_at: currentTime() });
    return true;
  }),
);

export function isUnread(db: Database, message: Message, user_id: string): boolean {
  const { id: message_id, author_id, channel_id, community_id, created_at } = message;
  if (author_id === user_id || db(feed_read_marks).has({ user_id, message_id })) return false;
  const read = db(read_states).find({ user_id, channel_id })?.last_read_at;
  return created_at > (read ?? membership(db, community_id, user_id)?.joined_at ?? '');
}
