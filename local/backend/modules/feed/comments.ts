import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { fail, id, int, now, table, text, uuid } from '../../core/schema.ts';
import { touchFeedEntry } from '../chat/publications.ts';
import { areApart } from '../people/relations.ts';
import { isInFeed } from './posts.ts';

/** What people say below a post in the home feed. Its channel doesn't show it. */
export const message_feed_comments = table(
  {
    id,
    message_id: uuid.refs('messages', 'cascade'),
    author_id: uuid.refs('profiles', 'cascade'),
    body: text,
    client_message_id: uuid,
    created_at: now,
  },
  { unique: [['author_id', 'client_message_id']] },
);

const longestComment = 4000;

/** The newest first, without those of people with whom the reader has fallen out. */
export function commentsFor(db: Database, message_id: string, reader: string) {
  const comments = db(message_feed_comments).where({ message_id });
  return comments.filter(comment => !areApart(db, reader, comment.author_id)).reverse();
}

export const list_message_feed_comments = rpc(
  { target_message_id: uuid, result_limit: int.default(100) },
  ({ db, me }, { target_message_id, result_limit }) =>
    isInFeed(db, target_message_id, me) ? commentsFor(db, target_message_id, me).slice(0, result_limit) : [],
);

/** Repeating a send whose reply was lost gives the comment that the first attempt stored. */
export const send_message_feed_comment_v1 = rpc(
  { target_message_id: uuid, comment_body: text, target_client_message_id: uuid },
  ({ db, me: author_id }, { target_message_id: message_id, comment_body, target_client_message_id }) => {
    const client_message_id = target_client_message_id;
    if (!isInFeed(db, message_id, author_id)) fail('MESSAGE_NOT_FOUND', '42501');
    const sent = db(message_feed_comments).find({ author_id, client_message_id });
    if (sent) return [sent];
    const body = comment_body.trim();
    if (!body || body.length > longestComment) fail('COMMENT_INVALID', '23514');
    const comment = db(message_feed_comments).insert({ message_id, author_id, body, client_message_id });
    touchFeedEntry(db, message_id);
    return [comment];
  },
);
