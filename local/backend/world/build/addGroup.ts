/*
 * Turns one scene of the script into a group conversation: first the group, then its members, then
 * each line as a message with its pictures in storage. Ids are built from the name of the group
 * and the position of a line. Lines should come oldest first, because each one overwrites the time
 * of the group and the read marks left by the line before.
 */
import type { Services } from '../../core/module.ts';
import { tellGroup } from '../../modules/direct/groupMessages.ts';
import { group_conversation_members, group_conversations, group_messages } from '../../modules/direct/groups.ts';
import { directMediaBucket } from '../../modules/direct/media.ts';
import { idOf } from '../people.ts';
import type { Scene } from '../readScript.ts';
import { steadyId } from '../steadyId.ts';
import { addTranslation } from './addConversation.ts';
import { freshSince } from './freshSince.ts';
import type { Picture } from './paint.ts';

/** The place of a group is its name and, behind a colon, its people: the one who looks after it first. */
export function addGroup(services: Services, { place, lines }: Scene, photos: Map<string, Picture>): void {
  const { db, storage } = services;
  const [name = '', people = ''] = place.split(': ');
  const { id: group_id } = db(group_conversations).insert({ id: steadyId(`group ${name}`), name });
  const members = people.split(' ').map(idOf);
  // With "Choir: mira yusuf", mira gets place 0 and is the admin, and yusuf gets place 1.
  for (const [place, user_id] of members.entries())
    db(group_conversation_members).insert({ group_id, user_id, place, is_admin: place === 0 });

  for (const [index, line] of lines.entries()) {
    const author_id = idOf(line.author);
    const created_at = line.at.toISOString();
    const id = steadyId(`group message ${name} ${index}`);
    const attachments = line.pictures.map(picture => {
      // Each picture a line names must have been painted before; a missing one throws here.
      const { content, width, height } = photos.get(picture)!;
      const file = { id: steadyId(`file ${id} ${picture}`), file_name: `${picture}.webp`, mime_type: 'image/webp' };
      const storage_path = `${group_id}/${file.id}/${author_id}/${file.file_name}`;
      storage.put(directMediaBucket, storage_path, content, file.mime_type);
      return { ...file, storage_path, size_bytes: content.length, width, height };
    });
    const said = { id, group_id, author_id, body: line.text, attachments, request_id: id, created_at };
    const message = db(group_messages).insert(said);
    addTranslation(db, line);
    db(group_conversations).update({ id: group_id }, { updated_at: created_at });
    // Whoever writes has read what came before.
    const read = { last_read_at: created_at, last_read_message_id: id };
    // ISO times sort as text. An old line counts as read by the whole group, a fresh one only by
    // its author, so the others keep their mark at an earlier message.
    const isOld = created_at < freshSince();
    db(group_conversation_members).update(
      member => member.group_id === group_id && (isOld || member.user_id === author_id),
      read,
    );
    if (!isOld) tellGroup(db, message);
  }
}
