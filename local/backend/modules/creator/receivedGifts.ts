import { chainLevel, giftTier } from '#creator/gifts/kivoGifts.ts';
import { beyond } from '../../core/beyond.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, int, oneOf, table, text, time, uuid } from '../../core/schema.ts';
import { isPublisher } from '../live/publishers.ts';
import { community_live_screen_sessions, requireOwnShare } from '../live/shares.ts';
import { describeSettings, settingsOf } from './giftSettings.ts';
import { goalOf, largeGift, live_gift_goals, messageOf, senderOf, sumOf, tellOfGifts } from './gifts.ts';
import { thank } from './giftThanks.ts';
import { type Gift, live_kivo_support } from './league.ts';
import { minorOfPoint } from './revenue.ts';

/** Until when the creator has looked at the gifts of a stream. */
export const live_gift_reads = table({
  session_id: uuid.pk.refs('community_live_screen_sessions', 'cascade'),
  read_until: time,
});

const refuse = (code: string) => ({ ok: false, code });
const mostListed = 200;

/** The gifts of one stream, as only its creator sees them. Without it creators don't see who gave what in a stream. */
export const read_my_live_gifts_v1 = beyond(
  rpc({ p_session_id: uuid }, ({ db, me }, { p_session_id }) => {
    const { id: session_id } = requireOwnShare(db, p_session_id, me);
    const given = db(live_kivo_support).where({ session_id });
    const readUntil = db(live_gift_reads).get(session_id)?.read_until ?? '';
    const headerKivo = sumOf(given);
    const largest = given.reduce<Gift | undefined>(
      (most, one) => (one.points > (most?.points ?? 0) ? one : most),
      undefined,
    );
    const bySender = Map.groupBy(given, ({ supporter_user_id }) => supporter_user_id);
    const firsts = new Set(Array.from(bySender.values(), ([first]) => first!.id));
    const settings = settingsOf(db, me);
    return {
      ok: true,
      eligible: isPublisher(db, me),
      headerKivo,
      headerAccrualMinor: headerKivo * minorOfPoint,
      currency: 'TRY',
      giftCount: given.length,
      supporterCount: firsts.size,
      unread: given.filter(({ created_at }) => created_at > readUntil).length,
      largestKivo: largest?.points ?? 0,
      chain: { level: chainLevel(headerKivo), totalKivo: headerKivo },
      goal: goalOf(db, session_id),
      settings: describeSettings(settings),
      gifts: given
        .filter(({ points }) => points >= settings.min_display_kivo)
        .slice(-mostListed)
        .reverse()
        .map(gift => ({
          giftId: gift.id,
          publicSender: senderOf(db, gift),
          amountKivo: gift.points,
          tier: giftTier(gift.points),
          message: messageOf(db, gift),
          createdAt: gift.created_at,
          firstGift: firsts.has(gift.id),
          thanked: gift.thanked_at !== null,
          pinned: gift.is_pinned,
        })),
    };
  }),
);

export const acknowledge_live_gifts_v1 = beyond(
  rpc({ p_session_id: uuid }, ({ db, me }, { p_session_id }) => {
    const { id: session_id } = requireOwnShare(db, p_session_id, me);
    db(live_gift_reads).upsert({ session_id, read_until: currentTime() });
    return { ok: true };
  }),
);

export const answer_live_gift_v1 = beyond(
  rpc(
    { p_gift_id: uuid, p_answer: oneOf('thank', 'pin', 'unpin', 'hide_message') },
    ({ db, me }, { p_gift_id, p_answer }) => {
      const gift = db(live_kivo_support).find({ id: p_gift_id, creator_user_id: me });
      if (!gift) return refuse('GIFT_NOT_FOUND');
      if (p_answer === 'pin' && gift.points < largeGift) return refuse('PIN_NOT_AVAILABLE');
      if (p_answer === 'thank') thank(db, gift);
      else if (p_answer === 'hide_message') db(live_kivo_support).update({ id: gift.id }, { is_message_hidden: true });
      else db(live_kivo_support).update({ id: gift.id }, { is_pinned: p_answer === 'pin' });
      const share = gift.session_id && db(community_live_screen_sessions).get(gift.session_id);
      if (share) tellOfGifts(db, share);
      return { ok: true };
    },
  ),
);

export const thank_live_gifts_v1 = beyond(
  rpc({ p_session_id: uuid }, ({ db, me }, { p_session_id }) => {
    const share = requireOwnShare(db, p_session_id, me);
    for (const gift of db(live_kivo_support).where({ session_id: share.id })) thank(db, gift);
    tellOfGifts(db, share);
    return { ok: true };
  }),
);

const longestGoalName = 80;

export const create_live_gift_goal_v1 = beyond(
  rpc({ p_session_id: uuid, p_name: text, p_target: int }, ({ db, me }, { p_session_id, p_name, p_target: target }) => {
    const share = requireOwnShare(db, p_session_id, me);
    const name = p_name.trim();
    if (!name || name.length > longestGoalName) return refuse('GOAL_NAME_INVALID');
    if (target < 1) return refuse('GOAL_AMOUNT_INVALID');
    db(live_gift_goals).update({ session_id: share.id, archived_at: null }, { archived_at: currentTime() });
    db(live_gift_goals).insert({ creator_id: me, session_id: share.id, name, target });
    tellOfGifts(db, share);
    return { ok: true };
  }),
);
