import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import type { Channel } from '../communities/communities.ts';
import { listListeners } from '../notifications/choices.ts';
import { excerptOf } from '../notifications/excerpt.ts';
import { notifications, notify } from '../notifications/notifications.ts';
import { nameOf } from '../people/profiles.ts';
import { areApart, profile_mutes } from '../people/relations.ts';
import { type Message, placeOf } from './messages.ts';

/** Tells those who want to hear of all that is written there. Whoever was called by the message knows of it already. */
export function tellListeners(db: Database, message: Message, channel: Channel): void {
  const { author_id, webhook_name, created_at } = message;
  const place = placeOf(db, message);
  const author = webhook_name ?? nameOf(db, author_id);
  const excerpt = excerptOf(message.body);
  const isNews = channel.type === 'announcement';
  const notification_type = isNews ? 'announcement_posted' : 'channel_message';
  for (const recipient_id of listListeners(db, channel)) {
    const isMuted = !webhook_name && db(profile_mutes).has({ muter_id: recipient_id, muted_id: author_id });
    if (isMuted || areApart(db, recipient_id, author_id)) continue;
    if (db(notifications).has({ message_id: message.id, recipient_id })) continue;
    // Of each conversation the inbox holds the newest message alone, or nobody would find anything else there.
    if (!isNews) db(notifications).delete({ recipient_id, channel_id: channel.id, notification_type });
    notify(db, {
      ...place,
      recipient_id,
      actor_id: webhook_name ? null : author_id,
      notification_type,
      category: 'system',
      title: author,
      preview: excerpt,
      source_event_id: `${isNews ? 'announcement' : 'channel-message'}:${message.id}`,
      created_at,
      safe_metadata: {
        actor_display_name: author,
        excerpt,
        ...beyond({ place_name: place.context_label }),
        content_url: place.deep_link,
      },
    });
  }
}
