import type { Database } from '../../core/database.ts';
import { bucket, type Ctx, fn, rpc } from '../../core/module.ts';
import { fail, int, time, uuid } from '../../core/schema.ts';
import { direct_message_attachments, direct_messages, takesPart } from './conversations.ts';
import { group_messages, isInGroup } from './groups.ts';

export const directMediaBucket = 'direct-message-media';

/** What two people send each other, and the people of a group. */
export const takesPartIn = (db: Database, conversation: string, user: string | null) =>
  takesPart(db, conversation, user) || isInGroup(db, conversation, user);

const isSent = (db: Database, conversation: string, storage_path: string) =>
  db(direct_message_attachments).has({ storage_path }) ||
  db(group_messages)
    .where({ group_id: conversation })
    .some(({ attachments }) => attachments.some(file => file.storage_path === storage_path));

/** Paths are `<conversation or group>/<attachment>/<uploader>/<file name>`. */
export const directMedia = bucket(directMediaBucket, {
  maxBytes: 50 * 1024 * 1024,
  mostPixels: 40_000_000,
  read: (path, who, db) => takesPartIn(db, path.split('/')[0]!, who.uid),
  write: (path, who, db) => {
    const [conversation = '', , uploader] = path.split('/');
    return uploader === who.uid && takesPartIn(db, conversation, who.uid) && !isSent(db, conversation, path);
  },
});

export function isOwnFile({ storage, me }: Ctx, conversation_id: string, path: string): boolean {
  return path.startsWith(`${conversation_id}/`) && path.split('/')[2] === me && storage.has(directMediaBucket, path);
}

/** Stands in for the virus scan: a file that has arrived is clean. */
export const scanDirectMedia = fn<{ storagePath: string }>(
  'complete-direct-message-attachment-scan',
  ({ db, me, storage }, body) => {
    const path = String(body.storagePath);
    const isThere = takesPartIn(db, path.split('/')[0]!, me) && storage.has(directMediaBucket, path);
    return { scanStatus: isThere ? 'clean' : 'missing' };
  },
);

export const list_direct_shared_media = rpc(
  { target_conversation_id: uuid, before_created_at: time.null, before_attachment_id: uuid.null, result_limit: int },
  ({ db, me }, { target_conversation_id: conversation_id, before_created_at, before_attachment_id, result_limit }) => {
    if (!takesPart(db, conversation_id, me)) fail('DM_READ_FORBIDDEN', '42501');
    const files = db(direct_messages)
      .where({ conversation_id })
      .flatMap(message => db(direct_message_attachments).where({ message_id: message.id }))
      .sort((one, other) => (one.created_at < other.created_at ? 1 : -1));
    const known = files.findIndex(file => file.id === before_attachment_id);
    // Whoever reads on after a file that is gone by now finds those that are older.
    const isOlder = ({ created_at }: { readonly created_at: string }) =>
      before_created_at === null || created_at < before_created_at;
    const older = known < 0 ? files.filter(isOlder) : files.slice(known + 1);
    return older.slice(0, Math.min(result_limit, 101));
  },
);
