import type { Database } from '../../core/database.ts';
import { bucket, rpc } from '../../core/module.ts';
import { formed, id, int, list, oneOf, type Row, table, text, uuid } from '../../core/schema.ts';
import { requireShare } from '../live/shares.ts';
import { subscriptionOf } from './subscriptions.ts';

/** Small pictures that a creator gives to those who support the channel, from one tier on. */
export const channel_emojis = table({
  id,
  publisher_id: uuid.refs('profiles', 'cascade'),
  name: formed(/^[a-z0-9_]{2,32}$/),
  tier: int,
  path: text,
  state: oneOf('uploading', 'pending', 'approved', 'disabled', 'deleted').default('pending'),
});

/** Which of them stands beside the name of a supporter, by tier and by how many months they have kept it up. */
export const channel_badge_images = table({
  publisher_id: uuid.pk.refs('profiles', 'cascade'),
  tier: int.pk,
  milestone: int.pk,
  emoji_id: uuid.refs('channel_emojis', 'cascade'),
});

/** Paths are `<publisher>/<emoji>.…`. Whoever reads a message sees what stands in it. */
export const channelEmojiPictures = bucket('channel-emojis', {
  maxBytes: 524_288,
  types: ['image/png', 'image/jpeg', 'image/webp', 'image/gif'],
  read: (_, who) => who.uid !== null,
});

type Emoji = Row<typeof channel_emojis>;
const asTold = ({ publisher_id: publisherId, ...emoji }: Emoji) => ({ ...emoji, publisherId });

const mayWrite = (db: Database, { publisher_id, tier, state }: Emoji, user: string): boolean =>
  state === 'approved' && (publisher_id === user || (subscriptionOf(db, publisher_id, user)?.tier ?? 0) >= tier);

/** Whether a text holds none that its author may not write. */
export const mayWriteEmojisIn = (db: Database, body: string, author: string): boolean =>
  [...body.matchAll(/:zvemoji_([\da-f-]{36}):/g)].every(([, id = '']) => {
    const emoji = db(channel_emojis).get(id);
    return emoji !== undefined && mayWrite(db, emoji, author);
  });

export const list_my_channel_emojis_v1 = rpc({ p_context: oneOf('picker') }, ({ db, me }) => ({
  ok: true,
  canReview: false,
  items: db(channel_emojis)
    .where(emoji => mayWrite(db, emoji, me))
    .map(asTold),
}));

export const read_channel_emoji_assets_v1 = rpc({ p_ids: list(uuid) }, ({ db }, { p_ids }) => ({
  ok: true,
  items: db(channel_emojis)
    .where(({ id, state }) => state === 'approved' && p_ids.includes(id))
    .map(asTold),
}));

export const list_live_channel_badge_images_v1 = rpc({ p_session_id: uuid }, ({ db, me }, { p_session_id }) => {
  const { broadcaster_user_id: publisher_id } = requireShare(db, p_session_id, me);
  const chosen = db(channel_badge_images).where({ publisher_id });
  return { ok: true, items: chosen.map(({ tier, milestone, emoji_id: emojiId }) => ({ tier, milestone, emojiId })) };
});
