import type { Database } from '../../core/database.ts';
import { currentTime, now, table, uuid } from '../../core/schema.ts';
import { content_mentions } from './mentions.ts';
import { isReadable } from './messages.ts';

/** The messages that their authors also offer to the home feed. It shows them to nobody who couldn't read them anyway. */
export const feed_message_publications = table(
  {
    message_id: uuid.pk.refs('messages', 'cascade'),
    publisher_id: uuid.refs('profiles', 'cascade'),
    created_at: now,
    updated_at: now,
  },
  { read: (publication, who, db) => isReadable(db, publication.message_id, who.uid) },
);

/** Home feeds hear of a message through what brought it there, also when something below it has changed. */
export function touchFeedEntry(db: Database, message_id: string): void {
  const updated_at = currentTime();
  db(feed_message_publications).update({ message_id }, { updated_at });
  db(content_mentions).update({ source_id: message_id }, { updated_at });
}
