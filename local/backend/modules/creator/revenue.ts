import { creatorMinorOfKivo } from '#creator/gifts/kivoGifts.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { int, text, time } from '../../core/schema.ts';
import { kivo_reversals, type Reversal } from '../operator/finance/kivoReversals.ts';
import { type Gift, live_kivo_support, monthStart } from './league.ts';

export const minorOfPoint = creatorMinorOfKivo;
const currency = 'TRY';

/** So long the service looks at a gift before it belongs to the creator. */
export const holdDays = 14;
const isHeld = ({ created_at }: Gift): boolean => Date.parse(created_at) > Date.now() - holdDays * 86_400_000;

const sumMinor = (some: readonly Pick<Gift, 'points'>[]): number =>
  some.reduce((sum, { points }) => sum + points * minorOfPoint, 0);

export const listGiven = (db: Database, creator_user_id: string): Gift[] =>
  db(live_kivo_support).where({ creator_user_id });

/** Gifts that the creator had and has no longer. */
export const listTakenBack = (db: Database, creator_user_id: string): Reversal[] =>
  db(kivo_reversals).where({ creator_user_id });

/** In each currency. Nothing was ever paid out. */
export function sumRevenue(gifts: readonly Gift[], takenBack: readonly Reversal[]) {
  if (!gifts.length && !takenBack.length) return [];
  const pendingMinor = sumMinor(gifts.filter(isHeld));
  const availableMinor = sumMinor(gifts) - pendingMinor;
  return [{ currency, pendingMinor, availableMinor, paidMinor: 0, refundedOrReversedMinor: sumMinor(takenBack) }];
}

export const get_creator_revenue_statement = rpc(
  { p_from: time, p_to: time, p_currency: text.null, p_limit: int.default(50), p_cursor: text.null },
  ({ db, me: creator_user_id }, { p_from, p_to, p_currency, p_limit, p_cursor }) => {
    const isMeant = ({ created_at }: Pick<Gift, 'created_at'>) =>
      created_at >= p_from && created_at <= p_to && (p_currency === null || p_currency === currency);
    const given = listGiven(db, creator_user_id).filter(isMeant);
    const takenBack = listTakenBack(db, creator_user_id).filter(isMeant);
    const describe = ({ points, created_at }: Pick<Gift, 'points' | 'created_at'>, bucket: string) => ({
      currency,
      amountMinor: points * minorOfPoint,
      occurredAt: created_at,
      sourceType: 'LIVE_GIFT',
      descriptionCode: '',
      bucket,
    });
    const lines = [
      ...given.map(gift => describe(gift, isHeld(gift) ? 'pending' : 'available')),
      ...takenBack.map(gift => describe(gift, 'refunded_or_reversed')),
    ].sort((one, other) => other.occurredAt.localeCompare(one.occurredAt));
    const start = Number(p_cursor ?? 0);
    return {
      state: 'AVAILABLE',
      totals: sumRevenue(given, takenBack),
      lines: lines.slice(start, start + p_limit),
      nextCursor: start + p_limit < lines.length ? String(start + p_limit) : null,
    };
  },
);

/** Held until payouts open. */
export const read_my_kivo_gift_earnings = rpc({}, ({ db, me: creator_user_id }) => {
  const month_start = monthStart();
  const given = db(live_kivo_support).where({ creator_user_id, month_start });
  const rankingPoints = given.reduce((sum, { points }) => sum + points, 0);
  return { ok: true, monthStart: month_start, rankingPoints, heldMinor: rankingPoints * minorOfPoint, currency };
});
