import { rpc } from '../../core/module.ts';
import { int, text, time } from '../../core/schema.ts';
import { type Gift, live_kivo_support, monthStart } from './league.ts';

/** What a point is worth to its creator. */
export const minorOfPoint = 10;
const currency = 'TRY';

/** So long the service looks at a gift before it belongs to the creator. */
export const holdDays = 14;
const isHeld = ({ created_at }: Gift): boolean => Date.parse(created_at) > Date.now() - holdDays * 86_400_000;

const sumMinor = (gifts: readonly Gift[]): number => gifts.reduce((sum, { points }) => sum + points * minorOfPoint, 0);

/** In each currency. Nothing was ever paid out. */
export function sumRevenue(gifts: readonly Gift[]) {
  if (!gifts.length) return [];
  const pendingMinor = sumMinor(gifts.filter(isHeld));
  const availableMinor = sumMinor(gifts) - pendingMinor;
  return [{ currency, pendingMinor, availableMinor, paidMinor: 0, refundedOrReversedMinor: 0 }];
}

export const get_creator_revenue_statement = rpc(
  { p_from: time, p_to: time, p_currency: text.null, p_limit: int.default(50), p_cursor: text.null },
  ({ db, me: creator_user_id }, { p_from, p_to, p_currency, p_limit, p_cursor }) => {
    const given = db(live_kivo_support)
      .where({ creator_user_id })
      .filter(({ created_at }) => created_at >= p_from && created_at <= p_to)
      .filter(() => p_currency === null || p_currency === currency)
      .sort((one, other) => other.created_at.localeCompare(one.created_at));
    const start = Number(p_cursor ?? 0);
    return {
      state: 'AVAILABLE',
      totals: sumRevenue(given),
      lines: given.slice(start, start + p_limit).map(gift => ({
        currency,
        amountMinor: gift.points * minorOfPoint,
        occurredAt: gift.created_at,
        sourceType: 'LIVE_GIFT',
        descriptionCode: '',
        bucket: isHeld(gift) ? 'pending' : 'available',
      })),
      nextCursor: start + p_limit < given.length ? String(start + p_limit) : null,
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
