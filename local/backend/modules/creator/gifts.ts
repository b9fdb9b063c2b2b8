/*
 * Takes gifts from viewers during a stream and tells everybody there what to show of them. Sending
 * checks for a repeated request, then for barriers and valid input, and only then spends Kivo,
 * stores the gift, thanks the giver and raises the stream's gift revision. The stage that viewers
 * read is put together from the same gifts, with the creator's settings deciding about the goal,
 * messages and amounts.
 */
import { holdsBannedWord } from '#creator/gifts/giftChoices.ts';
import { giftMessagePolicy, giftTier, isGiftAmount } from '#creator/gifts/kivoGifts.ts';
import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, id, int, now, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { isAdult } from '../account/registrationTickets.ts';
import { isPublisher } from '../live/publishers.ts';
import { changeShare, isOver, type LiveShare, requireShare } from '../live/shares.ts';
import { kivo_reversals } from '../operator/finance/kivoReversals.ts';
import { nameOf } from '../people/profiles.ts';
import { settingsOf } from './giftSettings.ts';
import { thankByItself } from './giftThanks.ts';
import { type Gift, live_kivo_support, monthStart } from './league.ts';
import { spendKivo } from './wallet.ts';

/** What creators ask their viewers to reach together. A new one takes the place of the last. */
export const live_gift_goals = table({
  id,
  creator_id: uuid.refs('profiles', 'cascade'),
  session_id: uuid.index,
  name: text,
  target: int,
  created_at: now,
  archived_at: time.null,
});

const refuse = (code: string) => ({ ok: false, code });

export const senderOf = (db: Database, { is_name_hidden, supporter_user_id }: Gift): string | null =>
  is_name_hidden ? null : nameOf(db, supporter_user_id);

/** Nothing for words that the creator doesn't want to see, or to be seen. */
export function messageOf(db: Database, { creator_user_id, is_message_hidden, message }: Gift): string | null {
  // Settings are applied on reading, not on sending, so a word banned today also hides older
  // messages that contain it.
  const { hide_messages, banned_words } = settingsOf(db, creator_user_id);
  if (message === null || is_message_hidden || hide_messages) return null;
  return holdsBannedWord(message, banned_words) ? null : message;
}

export const sumOf = (gifts: readonly Gift[]): number => gifts.reduce((sum, { points }) => sum + points, 0);

/** Counts what was given since the goal was set. */
export function describeGoal(db: Database, goal: Row<typeof live_gift_goals>) {
  const given = db(live_kivo_support).where({ session_id: goal.session_id });
  // Strictly later than the goal, so gifts made earlier in the same stream don't count towards it.
  const progressKivo = sumOf(given.filter(({ created_at }) => created_at > goal.created_at));
  // Reaching the target outweighs archiving. With a target of 1000, a goal at 1000 is 'completed'
  // even once archived, and an archived one at 400 is 'archived'.
  const reached = progressKivo >= goal.target ? 'completed' : 'active';
  return {
    goalId: goal.id,
    name: goal.name,
    targetKivo: goal.target,
    progressKivo,
    createdAt: goal.created_at,
    status: goal.archived_at && reached === 'active' ? 'archived' : reached,
  };
}

/**
 * Looks only for a goal that isn't archived, so a stream whose goals are all archived gives null.
 */
export function goalOf(db: Database, session_id: string) {
  const goal = db(live_gift_goals).find({ session_id, archived_at: null });
  return goal ? describeGoal(db, goal) : null;
}

/** Everybody who watches reads the gifts of the stream again. */
export const tellOfGifts = (db: Database, share: LiveShare): LiveShare =>
  changeShare(db, share, { live_gift_revision: share.live_gift_revision + 1 });

/** From this on a gift is seen by all who watch. */
export const largeGift = 1_000;

/** Why this person can't give anything in this stream. */
function findBarrier(db: Database, share: LiveShare, user: string): string | undefined {
  // The first match decides which code the person reads, so the order matters: creators in their
  // own stream get GIFT_TO_ONESELF even when it is over. Undefined means that nothing stands in
  // the way.
  if (user === share.broadcaster_user_id) return 'GIFT_TO_ONESELF';
  if (isOver(share)) return 'GIFT_STREAM_OVER';
  if (!isPublisher(db, share.broadcaster_user_id)) return 'GIFTS_CLOSED';
  if (!isAdult(db, user)) return 'GUARDIAN_REQUIRED';
  return settingsOf(db, share.broadcaster_user_id).gifts_paused ? 'GIFTS_PAUSED' : undefined;
}

/** Long enough for several to be read one after the other. */
const shownFor = 120_000;
const mostShown = 10;

/** Those that all who watch should see, in their order. */
function listLargeGifts(db: Database, session_id: string, hidesAmounts: boolean) {
  // The limit goes through the column's own type before it is compared with created_at.
  const since = time.parse(new Date(Date.now() - shownFor));
  // The negative slice keeps the last rows: of 12 large gifts within the two minutes, the first
  // two are dropped. With hidden amounts the number becomes null, but the tier is still told.
  return db(live_kivo_support)
    .where({ session_id })
    .filter(({ points, created_at }) => points >= largeGift && created_at > since)
    .slice(-mostShown)
    .map(gift => ({
      giftId: gift.id,
      amountKivo: hidesAmounts ? null : gift.points,
      tier: giftTier(gift.points),
      publicSender: senderOf(db, gift),
      message: messageOf(db, gift),
      createdAt: gift.created_at,
    }));
}

/** What everybody who watches a stream sees of its gifts. Without it no gifts are offered in streams. */
export const read_live_gift_stage_v1 = beyond(
  rpc({ p_session_id: uuid }, ({ db, me }, { p_session_id }) => {
    // Access is settled first; the barrier below only tells whether this viewer may give, and
    // doesn't keep them from seeing the stage.
    const share = requireShare(db, p_session_id, me);
    const settings = settingsOf(db, share.broadcaster_user_id);
    return {
      ok: true,
      barrier: findBarrier(db, share, me) ?? null,
      creatorName: nameOf(db, share.broadcaster_user_id),
      goal: settings.goal_visible ? goalOf(db, share.id) : null,
      look: { theme: settings.theme, size: settings.effect_size, hasSound: settings.effect_sound },
      largeGifts: settings.effects_on_screen ? listLargeGifts(db, share.id, settings.hide_amounts) : [],
    };
  }),
);

/** Without it no gifts are offered in streams. */
export const send_live_gift_v1 = beyond(
  rpc(
    { p_session_id: uuid, p_amount: int, p_message: text.null, p_hide_name: bool, p_request_id: text },
    ({ db, me: supporter_user_id }, { p_session_id, p_amount: points, p_message, p_hide_name, p_request_id }) => {
      const request = { supporter_user_id, request_id: p_request_id };
      // Comes before every other check, so a repeated request gets its first answer even if the
      // stream has ended or the wallet is empty by now. Nothing is spent again.
      const sent = db(live_kivo_support).find(request);
      if (sent) return { ok: true, giftId: sent.id, amountKivo: sent.points, replayed: true };
      // A gift that was taken back is found here by the same pair. Without this, a late repeat
      // whose gift is no longer stored would pay for a new one.
      const reversed = db(kivo_reversals).find(request);
      if (reversed) return { ok: true, giftId: reversed.gift_id, amountKivo: reversed.points, replayed: true };
      const share = requireShare(db, p_session_id, supporter_user_id);
      const { broadcaster_user_id: creator_user_id, category } = share;
      const barrier = findBarrier(db, share, supporter_user_id);
      if (barrier) return refuse(barrier);
      // A message of spaces becomes null and is then treated as no message at all.
      const message = p_message?.trim() || null;
      const { enabled, maxChars } = giftMessagePolicy(points);
      // Also true for a short message when the amount doesn't allow one, because enabled is false
      // then.
      const isTooLong = message !== null && !(enabled && message.length <= maxChars);
      // An empty request id is refused, since a repeat could not be told from a new gift by it.
      if (!isGiftAmount(points) || isTooLong || !p_request_id) return refuse('VALIDATION_ERROR');
      if (holdsBannedWord(message ?? '', settingsOf(db, creator_user_id).banned_words))
        return refuse('GIFT_WORDS_REFUSED');
      // Spending comes after all the checks, so a refused gift costs nothing. A string is the code
      // of a refusal; otherwise the result is stored with the gift as its bonus_points.
      const spent = spendKivo(db, supporter_user_id, points);
      if (typeof spent === 'string') return refuse(spent);
      const gift = db(live_kivo_support).insert({
        creator_user_id,
        supporter_user_id,
        session_id: share.id,
        month_start: monthStart(),
        category,
        points,
        bonus_points: spent,
        message,
        is_name_hidden: p_hide_name,
        request_id: p_request_id,
      });
      // Needs the stored gift, because thanking writes thanked_at to its row. The revision is
      // raised last, so that viewers who read again find the gift.
      thankByItself(db, gift);
      tellOfGifts(db, share);
      return { ok: true, giftId: gift.id, amountKivo: points, replayed: false };
    },
  ),
);
