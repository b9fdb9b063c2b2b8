import { rpc } from '../../core/module.ts';
import { type Caller, id, int, json, now, table, text, uuid } from '../../core/schema.ts';
import { excerptOf } from '../notifications/excerpt.ts';
import { isReadable, messages } from './messages.ts';

const isOwn = (row: { user_id: string }, who: Caller) => row.user_id === who.uid;
const own = { read: isOwn, insert: isOwn, update: isOwn, delete: isOwn };

export const saved_messages = table(
  {
    id,
    user_id: uuid.refs('profiles', 'cascade'),
    message_id: uuid.refs('messages', 'cascade'),
    created_at: now,
  },
  {
    ...own,
    unique: [['user_id', 'message_id']],
    insert: (saved, who, db) => isOwn(saved, who) && isReadable(db, saved.message_id, who.uid),
  },
);

/** What somebody saved stays listed only while they may still read it. */
export const list_accessible_saved_messages = rpc({ result_limit: int.default(200) }, ({ db, me }, args) =>
  db(saved_messages)
    .page({ user_id: me }, { orderBy: 'created_at', descending: true, limit: args.result_limit })
    .flatMap(saved => {
      const message = db(messages).get(saved.message_id);
      if (!message || message.deleted_at || !isReadable(db, message.id, me)) return [];
      const { id: message_id, community_id, channel_id, author_id, body, created_at: message_created_at } = message;
      const preview = excerptOf(body, 280);
      return [{ ...saved, message_id, community_id, channel_id, author_id, preview, message_created_at }];
    }),
);

export const bookmark_collections = table(
  { id, user_id: uuid.refs('profiles', 'cascade'), name: text, created_at: now },
  own,
);

export const bookmarks = table(
  {
    id,
    user_id: uuid.refs('profiles', 'cascade'),
    collection_id: uuid.null.refs('bookmark_collections', 'set null'),
    content_type: text,
    content_id: text,
    metadata: json<Record<string, unknown>>().default(() => ({})),
    created_at: now,
    updated_at: now,
  },
  { ...own, unique: [['user_id', 'content_type', 'content_id']] },
);
