/*
 * Builds a creator's statement from the gifts in live_kivo_support and the reversals taken from
 * them. Most figures cover the chosen period, but pending and eligible amounts and the list of
 * adjustments look at all time. The helpers group the same gifts by day, by stream and by
 * supporter, and Kivo become money by multiplying with minorOfPoint.
 */
import { chainLevel, giftTier } from '#creator/gifts/kivoGifts.ts';
import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { oneOf } from '../../core/schema.ts';
import { community_live_screen_sessions } from '../live/shares.ts';
import type { Reversal } from '../operator/finance/kivoReversals.ts';
import { describeGoal, live_gift_goals, senderOf, sumOf } from './gifts.ts';
import { type Gift, live_kivo_support } from './league.ts';
import { holdDays, listTakenBack, minorOfPoint } from './revenue.ts';

const day = 86_400_000;

/**
 * Counts whole spans of 24 hours back from this moment, not from midnight, so the earliest day of
 * a period is usually covered only in part.
 */
const startOf = (period: string): string =>
  period === 'all' ? '' : new Date(Date.now() - Number(period) * day).toISOString();

const dayOf = ({ created_at }: Pick<Gift, 'created_at'>): string => created_at.slice(0, 10);

function describeDays(given: readonly Gift[], takenBack: readonly Reversal[]) {
  // A day appears if something was given or taken back on it; days with neither are left out, and
  // whoever draws a chart has to fill the gaps.
  const dates = new Set([...given, ...takenBack].map(dayOf));
  return [...dates].sort().map(date => {
    const isOfDay = (one: Pick<Gift, 'created_at'>) => dayOf(one) === date;
    const spentKivo = sumOf(given.filter(isOfDay));
    const lostKivo = takenBack.filter(isOfDay).reduce((sum, { points }) => sum + points, 0);
    return { date, spentKivo, accrualMinor: spentKivo * minorOfPoint, adjustmentMinor: lostKivo * minorOfPoint };
  });
}

function describeStreams(db: Database, given: readonly Gift[]) {
  // Gifts whose session_id is null all fall into one group, which has no session to look up and so
  // gets the fallback title.
  const streams = Map.groupBy(given, ({ session_id }) => session_id);
  return Array.from(streams, ([sessionId, gifts]) => {
    const spentKivo = sumOf(gifts);
    // A group holds at least one gift, so the first and last time exist. The date told is that of
    // the first gift in the period, not the start of the stream.
    const times = gifts.map(({ created_at }) => created_at).sort();
    return {
      sessionId,
      title: (sessionId && db(community_live_screen_sessions).get(sessionId)?.title) || '',
      date: times[0]!.slice(0, 10),
      latestAt: times.at(-1)!,
      spentKivo,
      accrualMinor: spentKivo * minorOfPoint,
      giftCount: gifts.length,
      supporters: new Set(gifts.map(({ supporter_user_id }) => supporter_user_id)).size,
      chainLevel: chainLevel(spentKivo),
      state: 'PENDING',
    };
  }).sort((one, other) => other.latestAt.localeCompare(one.latestAt));
}

/** Whoever hid their name once is counted apart from what they gave under it. */
function listSupporters(db: Database, given: readonly Gift[]) {
  // The flag in the key keeps hidden gifts from being tied to a name: 50 given openly and 30
  // hidden by one person make two entries, 50 with the name and 30 with null. It also means that
  // the first gift can speak for its whole group.
  const people = Map.groupBy(given, one => `${one.supporter_user_id} ${one.is_name_hidden}`);
  return Array.from(people.values(), gifts => ({ publicSender: senderOf(db, gifts[0]!), amountKivo: sumOf(gifts) }))
    .sort((one, other) => other.amountKivo - one.amountKivo)
    .slice(0, 10);
}

/**
 * What a creator was given, and what of it is theirs. Nothing can be paid out yet.
 * Without it creators find no statement of what they were given.
 */
export const read_my_gift_statement_v1 = beyond(
  rpc({ p_period: oneOf('7', '30', '90', 'all') }, ({ db, me: creator_user_id }, { p_period }) => {
    // Loaded without the period, because what is pending and eligible must not change with the
    // period chosen.
    const all = db(live_kivo_support).where({ creator_user_id });
    const start = startOf(p_period);
    const given = all.filter(({ created_at }) => created_at >= start);
    const receivedKivo = sumOf(given);
    const heldSince = startOf(String(holdDays));
    // Gifts younger than holdDays are pending, and the rest of all gifts is eligible. With 500
    // Kivo in total and 200 of them inside the hold, 200 * minorOfPoint is pending and 300 *
    // minorOfPoint is eligible.
    const pendingMinor = sumOf(all.filter(({ created_at }) => created_at >= heldSince)) * minorOfPoint;
    const takenBack = listTakenBack(db, creator_user_id);
    // The average is 0 without gifts, which avoids dividing by zero. The tiers count gifts, not
    // Kivo. Only the daily figures cut reversals to the period; adjustments list them all, and
    // reverse() works on the new array from map, so takenBack keeps its order.
    return {
      ok: true,
      currency: 'TRY',
      holdDays,
      receivedKivo,
      creatorAccrualMinor: receivedKivo * minorOfPoint,
      pendingMinor,
      eligibleMinor: sumOf(all) * minorOfPoint - pendingMinor,
      paidMinor: 0,
      supporterCount: new Set(given.map(({ supporter_user_id }) => supporter_user_id)).size,
      averageKivo: given.length ? Math.round(receivedKivo / given.length) : 0,
      daily: describeDays(
        given,
        takenBack.filter(({ created_at }) => created_at >= start),
      ),
      streams: describeStreams(db, given),
      topSupporters: listSupporters(db, given),
      tiers: [1, 2, 3, 4, 5].map(tier => given.filter(({ points }) => giftTier(points) === tier).length),
      adjustments: takenBack
        .map(({ gift_id: giftId, kind, points, created_at: at }) => ({
          giftId,
          kind,
          amountMinor: points * minorOfPoint,
          at,
        }))
        .reverse(),
      goals: db(live_gift_goals)
        .where({ creator_id: creator_user_id })
        .map(goal => describeGoal(db, goal))
        .reverse(),
    };
  }),
);
