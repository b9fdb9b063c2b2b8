/*
 * Runs the life of a creator's emojis and of the badge pictures made from them. Reserving inserts
 * a row in state 'uploading' with a fixed path, and the bucket takes a write only for that row and
 * path. Submitting needs the stored file and moves the row to 'pending'; a reviewer then makes it
 * 'approved' or 'disabled'. Messages, badges and reports accept approved emojis only, so state is
 * what these functions share and must change in that order. Refusals come back as values with a
 * code.
 */
import type { Database } from '../../core/database.ts';
import { bucket, rpc } from '../../core/module.ts';
import { bool, formed, id, int, list, oneOf, type Row, table, text, uuid } from '../../core/schema.ts';
import { isPublisher } from '../live/publishers.ts';
import { requireShare } from '../live/shares.ts';
import { permissionsOf } from '../operator/operators.ts';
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

/** Whoever looks after all emojis sees those that somebody has reported. */
export const channel_emoji_reports = table({
  emoji_id: uuid.pk.refs('channel_emojis', 'cascade'),
  reporter_id: uuid.pk.refs('profiles', 'cascade'),
  reason: text,
});

/** Which of them stands beside the name of a supporter, by tier and by how many months they have kept it up. */
export const channel_badge_images = table({
  publisher_id: uuid.pk.refs('profiles', 'cascade'),
  tier: int.pk,
  milestone: int.pk,
  emoji_id: uuid.refs('channel_emojis', 'cascade'),
});

/**
 * A type missing here can be neither reserved nor uploaded, because the accepted types are the
 * keys of this object. The value becomes the ending of the stored path.
 */
const extensions = { 'image/png': 'png', 'image/jpeg': 'jpg', 'image/webp': 'webp', 'image/gif': 'gif' } as const;
const pictureTypes = Object.keys(extensions) as (keyof typeof extensions)[];

/** Paths are `<publisher>/<emoji>.…`. Whoever reads a message sees what stands in it. */
export const channelEmojiPictures = bucket('channel-emojis', {
  maxBytes: 524_288,
  mostPixels: 4_000_000,
  types: pictureTypes,
  read: (_, who) => who.uid !== null,
  // Only what was reserved, and only until it is handed in.
  write: (path, { uid }, db) => db(channel_emojis).has(emoji => isReserved(emoji, path, uid)),
});

export type Emoji = Row<typeof channel_emojis>;

/**
 * A null user matches no row, since publisher_id can't be null. Submitting changes the state, and
 * with it this permission ends, so the path can't be written under it while reviewers decide.
 */
const isReserved = ({ publisher_id, state, path }: Emoji, wanted: string, user: string | null): boolean =>
  publisher_id === user && state === 'uploading' && path === wanted;
/**
 * Renames only publisher_id; the other columns, state and path among them, go out under their own
 * names.
 */
export const asTold = ({ publisher_id: publisherId, ...emoji }: Emoji) => ({ ...emoji, publisherId });

const refuse = (code: string) => ({ ok: false, code });
/**
 * Tiers are exactly 1, 2 and 3; 0, 4 and 2.5 all fail.
 */
const isTier = (tier: number): boolean => [1, 2, 3].includes(tier);
const mayReviewEmojis = (db: Database, user: string): boolean => permissionsOf(db, user).has('moderation.review');

/**
 * Approval comes first, even for the creator's own emojis. Without a subscription the tier counts
 * as 0, which is below the lowest valid tier. For an emoji of tier 2, a subscriber of tier 3
 * passes (3 >= 2) and one of tier 1 doesn't.
 */
const mayWrite = (db: Database, { publisher_id, tier, state }: Emoji, user: string): boolean =>
  state === 'approved' && (publisher_id === user || (subscriptionOf(db, publisher_id, user)?.tier ?? 0) >= tier);

/** Whether a text holds none that its author may not write. */
export const mayWriteEmojisIn = (db: Database, body: string, author: string): boolean =>
  [...body.matchAll(/:zvemoji_([\da-f-]{36}):/g)].every(([, id = '']) => {
    // The pattern only asks for 36 hex digits or dashes, so the id may belong to no emoji. One
    // unknown or forbidden emoji makes the whole text fail, while a text without any markers
    // passes, because every() is true for an empty list.
    const emoji = db(channel_emojis).get(id);
    return emoji !== undefined && mayWrite(db, emoji, author);
  });

/** Those that a creator looks after, or somebody who looks after all: what waits, and what was reported. */
export const list_my_channel_emojis_v1 = rpc(
  { p_context: oneOf('picker', 'manage', 'review') },
  ({ db, me }, { p_context }) => {
    // Worked out for all three contexts because the answer carries it even when the list is for
    // the picker.
    const canReview = mayReviewEmojis(db, me);
    // Only 'manage' is refused outright. Somebody without the right to review who asks for
    // 'review' gets an empty list and canReview false.
    if (p_context === 'manage' && !isPublisher(db, me)) return refuse('PUBLISHER_REQUIRED');
    // Builds all three tests and picks one by context, so only the chosen one is run on the rows.
    const isMeant = {
      picker: (emoji: Emoji) => mayWrite(db, emoji, me),
      manage: ({ publisher_id, state }: Emoji) => publisher_id === me && state !== 'deleted',
      // Leaves out the reviewer's own emojis, in step with review_channel_emoji_v1, which would
      // refuse a decision about them. An approved emoji shows up again as soon as it has one
      // report.
      review: ({ id: emoji_id, publisher_id, state }: Emoji) =>
        canReview &&
        publisher_id !== me &&
        (state === 'pending' || (state === 'approved' && db(channel_emoji_reports).has({ emoji_id }))),
    }[p_context];
    return { ok: true, canReview, items: db(channel_emojis).where(isMeant).map(asTold) };
  },
);

export const reserve_channel_emoji_v1 = rpc(
  { p_name: text, p_tier: int, p_mime_type: text },
  ({ db, me: publisher_id }, { p_name: name, p_tier: tier, p_mime_type }) => {
    if (!isPublisher(db, publisher_id)) return refuse('PUBLISHER_REQUIRED');
    // Searching the known types, instead of casting the text, yields a key that fits extensions,
    // or undefined for a type that isn't accepted.
    const type = pictureTypes.find(known => known === p_mime_type);
    // The pattern repeats the one on the name column, so the two have to be changed together.
    if (!type || !isTier(tier) || !/^[a-z0-9_]{2,32}$/.test(name)) return refuse('VALIDATION_ERROR');
    // The id is made here because the path contains it and both go into the same insert. A PNG
    // gets `<publisher>/<id>.png`, and that exact path is what the bucket later compares.
    const id = crypto.randomUUID();
    const path = `${publisher_id}/${id}.${extensions[type]}`;
    const emoji = db(channel_emojis).insert({ id, publisher_id, name, tier, path, state: 'uploading' });
    return { ok: true, emoji: asTold(emoji) };
  },
);

export const edit_my_channel_emoji_v1 = rpc(
  { p_emoji_id: uuid, p_action: oneOf('submit', 'delete', 'tier'), p_tier: int.null },
  ({ db, me: publisher_id, storage }, { p_emoji_id: id, p_action, p_tier: tier }) => {
    // Looking up id and publisher together makes somebody else's emoji look the same as one that
    // doesn't exist.
    const emoji = db(channel_emojis).find({ id, publisher_id });
    if (!emoji || emoji.state === 'deleted') return refuse('CHANNEL_EMOJI_MISSING');
    if (p_action === 'delete') {
      // The row stays and only its state changes, so the cascade on emoji_id doesn't run. That is
      // why the badges which use the emoji are removed separately on the next step.
      db(channel_emojis).update({ id }, { state: 'deleted' });
      db(channel_badge_images).delete({ emoji_id: id });
      return { ok: true };
    }
    // Works in every state but 'deleted' and leaves the state alone: an approved emoji stays
    // approved under its new tier.
    if (p_action === 'tier') {
      if (tier === null || !isTier(tier)) return refuse('VALIDATION_ERROR');
      db(channel_emojis).update({ id }, { tier });
      return { ok: true };
    }
    // Only 'submit' is left here. The file must already be stored under the reserved path, and a
    // second submit is refused because the state is no longer 'uploading'.
    if (emoji.state !== 'uploading' || !storage.has('channel-emojis', emoji.path)) return refuse('VALIDATION_ERROR');
    db(channel_emojis).update({ id }, { state: 'pending' });
    return { ok: true };
  },
);

/** Nobody decides about their own. */
export const review_channel_emoji_v1 = rpc(
  { p_emoji_id: uuid, p_approve: bool },
  ({ db, me }, { p_emoji_id: id, p_approve }) => {
    const emoji = db(channel_emojis).get(id);
    // An unknown id has no publisher and so passes this check for a reviewer; the state check
    // below then answers with STATE_CHANGED.
    if (!mayReviewEmojis(db, me) || emoji?.publisher_id === me) return refuse('FORBIDDEN');
    // A pending emoji may go either way, and an approved one may only be disabled. Approving
    // twice, or approving a disabled emoji, gives STATE_CHANGED, so of two reviewers who both
    // approve, the second learns that it was already decided.
    if (emoji?.state !== 'pending' && !(emoji?.state === 'approved' && !p_approve)) return refuse('STATE_CHANGED');
    db(channel_emojis).update({ id }, { state: p_approve ? 'approved' : 'disabled' });
    // A disabled emoji keeps its row, so no cascade clears its badges. Without this step
    // supporters would keep a badge that points to a refused picture.
    if (!p_approve) db(channel_badge_images).delete({ emoji_id: id });
    return { ok: true };
  },
);

export const report_channel_emoji_v1 = rpc(
  { p_emoji_id: uuid, p_reason: text },
  ({ db, me: reporter_id }, { p_emoji_id: emoji_id, p_reason: reason }) => {
    if (!db(channel_emojis).has({ id: emoji_id, state: 'approved' })) return refuse('CHANNEL_EMOJI_MISSING');
    // The key is emoji and reporter together, so a second report by the same person replaces the
    // reason instead of adding a row.
    db(channel_emoji_reports).upsert({ emoji_id, reporter_id, reason });
    return { ok: true };
  },
);

/**
 * Ids that are unknown or not approved are left out without an error. The answer can be shorter
 * than p_ids, follows the order of the table, and holds an emoji once even if its id was asked for
 * twice.
 */
export const read_channel_emoji_assets_v1 = rpc({ p_ids: list(uuid) }, ({ db }, { p_ids }) => ({
  ok: true,
  items: db(channel_emojis)
    .where(({ id, state }) => state === 'approved' && p_ids.includes(id))
    .map(asTold),
}));

const listBadgeImages = (db: Database, publisher_id: string) => ({
  ok: true,
  items: db(channel_badge_images)
    .where({ publisher_id })
    .map(({ tier, milestone, emoji_id: emojiId }) => ({ tier, milestone, emojiId })),
});

/**
 * The viewer names only the stream; whose badges are listed follows from the share that
 * requireShare returns for them.
 */
export const list_live_channel_badge_images_v1 = rpc({ p_session_id: uuid }, ({ db, me }, { p_session_id }) =>
  listBadgeImages(db, requireShare(db, p_session_id, me).broadcaster_user_id),
);

export const list_my_channel_badge_images_v1 = rpc({}, ({ db, me }) => listBadgeImages(db, me));

/** Without an emoji supporters get the usual badge again. */
export const set_my_channel_badge_image_v1 = rpc(
  { p_tier: int, p_milestone: int, p_emoji_id: uuid.null },
  ({ db, me: publisher_id }, { p_tier: tier, p_milestone: milestone, p_emoji_id: emoji_id }) => {
    if (!isPublisher(db, publisher_id)) return refuse('PUBLISHER_REQUIRED');
    if (!isTier(tier) || ![1, 3, 6, 12].includes(milestone)) return refuse('VALIDATION_ERROR');
    // These three columns are the whole primary key, so a delete touches at most one row and an
    // upsert replaces the picture that was set before.
    const badge = { publisher_id, tier, milestone };
    if (emoji_id === null) db(channel_badge_images).delete(badge);
    else if (!db(channel_emojis).has({ id: emoji_id, publisher_id, state: 'approved' })) {
      // Only the creator's own approved emojis can become badges; one that is still pending counts
      // as missing.
      return refuse('CHANNEL_EMOJI_MISSING');
    } else db(channel_badge_images).upsert({ ...badge, emoji_id });
    return listBadgeImages(db, publisher_id);
  },
);
