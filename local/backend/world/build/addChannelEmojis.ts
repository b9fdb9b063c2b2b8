import type { Services } from '../../core/module.ts';
import { channel_badge_images, channel_emojis } from '../../modules/creator/channelEmojis.ts';
import { idOf } from '../people.ts';
import { steadyId } from '../steadyId.ts';
import { paintAll } from './paint.ts';

/** From which tier on those who support Mira's channel write with her drawings. */
const tiers = { gull: 1, brush: 1, moon: 2 };

/** What somebody has drawn for those who support their channel. */
export async function addChannelEmojis({ db, storage }: Services): Promise<void> {
  const publisher_id = idOf('mira');
  const pictures = await paintAll('channelEmojis', 96, 96);
  for (const [name, tier] of Object.entries(tiers)) {
    const id = channelEmojiId(name);
    const path = `${publisher_id}/${id}.webp`;
    storage.put('channel-emojis', path, pictures.get(name)!.content, 'image/webp');
    db(channel_emojis).insert({ id, publisher_id, name, tier, path, state: 'approved' });
  }
  const badge = { publisher_id, tier: 2, milestone: 12 };
  db(channel_badge_images).insert({ ...badge, emoji_id: channelEmojiId('moon') });
}

export const channelEmojiId = (name: string): string => steadyId(`channel emoji ${name}`);
