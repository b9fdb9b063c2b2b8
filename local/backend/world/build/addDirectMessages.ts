import type { Services } from '../../core/module.ts';
import { direct_message_products } from '../../modules/business/sharedProducts.ts';
import {
  direct_conversation_participants,
  direct_conversations,
  direct_message_attachments,
  direct_message_reactions,
  direct_messages,
} from '../../modules/direct/conversations.ts';
import { openConversation } from '../../modules/direct/inbox.ts';
import { directMediaBucket } from '../../modules/direct/media.ts';
import { tellDirectly } from '../../modules/direct/messages.ts';
import { idOf } from '../people.ts';
import type { Scene } from '../readScript.ts';
import { steadyId } from '../steadyId.ts';
import { addTranslation, shareOf } from './addConversation.ts';
import { freshSince } from './freshSince.ts';
import type { Picture } from './paint.ts';

/** The place of a direct conversation is the names of both, the one who began it first. */
export function addDirectMessages(services: Services, { place, lines }: Scene, photos: Map<string, Picture>): void {
  const { db, storage } = services;
  const both = place.split(' ').map(idOf) as [string, string];
  const conversation_id = openConversation(db, ...both, steadyId(`conversation ${place}`));
  for (const [index, line] of lines.entries()) {
    const author_id = idOf(line.author);
    const created_at = line.at.toISOString();
    const id = steadyId(`direct message ${place} ${index}`);
    const message = db(direct_messages).insert({ id, conversation_id, author_id, body: line.text, created_at });
    if (line.product) db(direct_message_products).insert(shareOf(message, line.product));
    addTranslation(db, line);
    for (const { emoji, by } of line.reactions) {
      for (const person of by)
        db(direct_message_reactions).insert({ message_id: id, user_id: idOf(person), emoji, created_at });
    }
    for (const name of line.pictures) {
      const { content, width, height } = photos.get(name)!;
      const storage_path = `${conversation_id}/${steadyId(`file ${id}`)}/${author_id}/${name}.webp`;
      storage.put(directMediaBucket, storage_path, content, 'image/webp');
      const file = {
        message_id: id,
        url: storage_path,
        storage_path,
        file_name: `${name}.webp`,
        mime_type: 'image/webp',
      };
      const size = { size_bytes: content.length, file_size: content.length, width, height };
      db(direct_message_attachments).insert({ ...file, ...size, created_at });
    }
    db(direct_conversations).update({ id: conversation_id }, { updated_at: created_at });
    for (const user_id of both) {
      // Whoever writes has read what came before.
      const hasRead = user_id === author_id || created_at < freshSince();
      const read = { last_read_at: created_at, last_read_message_id: id };
      if (hasRead) db(direct_conversation_participants).update({ conversation_id, user_id }, read);
      else tellDirectly(db, message, user_id);
    }
  }
}
