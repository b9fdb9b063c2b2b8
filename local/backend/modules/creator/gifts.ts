import { giftMessagePolicy, giftTier, isGiftAmount } from '#creator/gifts/kivoGifts.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, id, int, now, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { isPublisher } from '../live/publishers.ts';
import { changeShare, isOver, type LiveShare, requireShare } from '../live/shares.ts';
import { kivo_reversals } from '../operator/finance/kivoReversals.ts';
import { nameOf } from '../people/profiles.ts';
import { live_kivo_support, monthStart } from './league.ts';
import { spendKivo } from './wallet.ts';

/** How creators want their gifts. */
export const creator_gift_settings = table({
  creator_id: uuid.pk.refs('profiles', 'cascade'),
  gifts_paused: bool.default(false),
  effects_on_screen: bool.default(true),
  goal_visible: bool.default(true),
  hide_messages: bool.default(false),
});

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

export type Gift = Row<typeof live_kivo_support>;

const refuse = (code: string) => ({ ok: false, code });

export const settingsOf = (db: Database, creator_id: string) =>
  db(creator_gift_settings).get(creator_id) ?? {
    ...{ gifts_paused: false, effects_on_screen: true, goal_visible: true, hide_messages: false },
  };

export const senderOf = (db: Database, { is_name_hidden, supporter_user_id }: Gift): string | null =>
  is_name_hidden ? null : nameOf(db, supporter_user_id);

export const messageOf = (db: Database, { creator_user_id, is_message_hidden, message }: Gift): string | null =>
  is_message_hidden || settingsOf(db, creator_user_id).hide_messages ? null : message;

export const sumOf = (gifts: readonly Gift[]): number => gifts.reduce((sum, { points }) => sum + points, 0);

/** Counts what was given since the goal was set. */
export function describeGoal(db: Database, goal: Row<typeof live_gift_goals>) {
  const given = db(live_kivo_support).where({ session_id: goal.session_id });
  const progressKivo = sumOf(given.filter(({ created_at }) => created_at > goal.created_at));
  const reached = progressKivo >= goal.target ? 'completed' : 'active';
  return {
    ...{ goalId: goal.id, name: goal.name, targetKivo: goal.target, progressKivo, createdAt: goal.created_at },
    status: goal.archived_at && reached === 'active' ? 'archived' : reached,
  };
}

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
  if (user === share.broadcaster_user_id) return 'GIFT_TO_ONESELF';
  if (isOver(share)) return 'GIFT_STREAM_OVER';
  if (!isPublisher(db, share.broadcaster_user_id)) return 'GIFTS_CLOSED';
  return settingsOf(db, share.broadcaster_user_id).gifts_paused ? 'GIFTS_PAUSED' : undefined;
}

/** What everybody who watches a stream sees of its gifts. */
export const read_live_gift_stage_v1 = rpc({ p_session_id: uuid }, ({ db, me }, { p_session_id }) => {
  const share = requireShare(db, p_session_id, me);
  const settings = settingsOf(db, share.broadcaster_user_id);
  const [latest] = db(live_kivo_support).page(
    { session_id: share.id },
    { orderBy: 'created_at', descending: true, filter: ({ points }) => points >= largeGift, limit: 1 },
  );
  return {
    ...{ ok: true, barrier: findBarrier(db, share, me) ?? null, creatorName: nameOf(db, share.broadcaster_user_id) },
    goal: settings.goal_visible ? goalOf(db, share.id) : null,
    largeGift:
      latest && settings.effects_on_screen
        ? {
            ...{ giftId: latest.id, amountKivo: latest.points, tier: giftTier(latest.points) },
            ...{ publicSender: senderOf(db, latest), message: messageOf(db, latest), createdAt: latest.created_at },
          }
        : null,
  };
});

export const send_live_gift_v1 = rpc(
  { p_session_id: uuid, p_amount: int, p_message: text.null, p_hide_name: bool, p_request_id: text },
  ({ db, me: supporter_user_id }, { p_session_id, p_amount: points, p_message, p_hide_name, p_request_id }) => {
    const request = { supporter_user_id, request_id: p_request_id };
    const sent = db(live_kivo_support).find(request);
    if (sent) return { ok: true, giftId: sent.id, amountKivo: sent.points, replayed: true };
    const reversed = db(kivo_reversals).find(request);
    if (reversed) return { ok: true, giftId: reversed.gift_id, amountKivo: reversed.points, replayed: true };
    const share = requireShare(db, p_session_id, supporter_user_id);
    const { broadcaster_user_id: creator_user_id, category } = share;
    const barrier = findBarrier(db, share, supporter_user_id);
    if (barrier) return refuse(barrier);
    const message = p_message?.trim() || null;
    const { enabled, maxChars } = giftMessagePolicy(points);
    const isTooLong = message !== null && !(enabled && message.length <= maxChars);
    if (!isGiftAmount(points) || isTooLong || !p_request_id) return refuse('VALIDATION_ERROR');
    const spent = spendKivo(db, supporter_user_id, points);
    if (typeof spent === 'string') return refuse(spent);
    const gift = db(live_kivo_support).insert({
      ...{ creator_user_id, supporter_user_id, session_id: share.id, month_start: monthStart(), category },
      ...{ points, bonus_points: spent, message, is_name_hidden: p_hide_name, request_id: p_request_id },
    });
    tellOfGifts(db, share);
    return { ok: true, giftId: gift.id, amountKivo: points, replayed: false };
  },
);
