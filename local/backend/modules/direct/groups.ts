import type { Database } from '../../core/database.ts';
import { bucket } from '../../core/module.ts';
import { bool, id, int, json, now, table, text, time, uuid } from '../../core/schema.ts';
import type { SentFile } from './conversations.ts';

/* Pages reach these tables only through the two procedures of `groupRequests.ts`. */

export const group_conversations = table({
  id,
  name: text,
  photo_path: text.null,
  created_at: now,
  updated_at: now,
});
export const group_conversation_members = table({
  group_id: uuid.pk.refs('group_conversations', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  is_admin: bool.default(false),
  /** The order in which they came. */
  place: int,
  last_read_at: time.null,
  last_read_message_id: uuid.null,
  muted_until: time.null,
});
export const group_messages = table(
  {
    id,
    group_id: uuid.refs('group_conversations', 'cascade'),
    author_id: uuid.refs('profiles', 'cascade'),
    body: text,
    /** Where the recording of a spoken message lies. */
    voice_path: text.null,
    attachments: json<SentFile[]>().default(() => []),
    request_id: uuid,
    created_at: now,
  },
  { unique: [['author_id', 'request_id']] },
);

export const isInGroup = (db: Database, group_id: string, user: string | null): boolean =>
  user !== null && db(group_conversation_members).has({ group_id, user_id: user });

export const groupMediaBucket = 'group-dm-media';

/** Photos of groups, and what was spoken in them. Paths are `<group>/<uploader>/<file>`. */
export const groupMedia = bucket(groupMediaBucket, {
  maxBytes: 5 * 1024 * 1024,
  mostPixels: 40_000_000,
  types: ['image/jpeg', 'image/png', 'image/webp', 'audio/webm', 'audio/ogg', 'audio/mp4'],
  read: (path, who, db) => isInGroup(db, path.split('/')[0]!, who.uid),
  write: (path, who, db) => path.split('/')[1] === who.uid && isInGroup(db, path.split('/')[0]!, who.uid),
});
