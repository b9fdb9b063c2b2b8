import { id, list, now, oneOf, table, text, uuid } from '../../core/schema.ts';
import { canSendIn, channels } from '../communities/communities.ts';
import { isReadable, messages } from './messages.ts';

/** The title of a forum's conversation: its text is the parent message, its answers are the thread. */
export const forum_posts = table(
  {
    id,
    community_id: uuid.refs('communities', 'cascade'),
    channel_id: uuid.refs('channels', 'cascade'),
    parent_message_id: uuid.unique.refs('messages', 'cascade'),
    thread_id: uuid.refs('message_threads', 'cascade'),
    title: text,
    body: text,
    author_id: uuid.refs('profiles', 'cascade'),
    tags: list(text).default(() => []),
    status: oneOf('open', 'resolved').default('open'),
    created_at: now,
    updated_at: now,
  },
  {
    read: (post, who, db) => isReadable(db, post.parent_message_id, who.uid),
    insert: (post, who, db) => {
      const channel = db(channels).get(post.channel_id);
      const isOwnMessage = db(messages).get(post.parent_message_id)?.author_id === who.uid;
      return post.author_id === who.uid && isOwnMessage && channel !== undefined && canSendIn(db, channel, who.uid);
    },
  },
);
