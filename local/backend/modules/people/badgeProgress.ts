import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime } from '../../core/schema.ts';
import { messages } from '../chat/messages.ts';
import { community_event_rsvps, community_events } from '../communities/events.ts';
import { findRank, monthStart } from '../creator/league.ts';
import { community_live_screen_sessions } from '../live/shares.ts';
import { profile_badges } from './profileBadges.ts';

/** How many people got an answer from this one to the first thing that they ever wrote in a community. */
function countWelcomed(db: Database, author_id: string): number {
  const welcomed = new Set<string>();
  for (const { reply_to_message_id, deleted_at } of db(messages).where({ author_id })) {
    const answered = reply_to_message_id && !deleted_at ? db(messages).get(reply_to_message_id) : undefined;
    if (!answered || answered.author_id === author_id || welcomed.has(answered.author_id)) continue;
    const { author_id: newcomer, community_id } = answered;
    const [first] = db(messages).page({ author_id: newcomer, community_id }, { orderBy: 'created_at', limit: 1 });
    if (first?.id === answered.id) welcomed.add(newcomer);
  }
  return welcomed.size;
}

/** Events that are over, and to which somebody else came. */
function countHosted(db: Database, created_by: string): number {
  const now = currentTime();
  const hasGuest = (event_id: string) =>
    db(community_event_rsvps)
      .where({ event_id })
      .some(({ user_id, status }) => user_id !== created_by && ['going', 'attended'].includes(status));
  return db(community_events)
    .where({ created_by })
    .filter(
      ({ status, starts_at, ends_at }) => !['draft', 'cancelled'].includes(status) && (ends_at ?? starts_at) < now,
    )
    .filter(({ id }) => hasGuest(id)).length;
}

/** Months in a row with a stream. The current one may still get its own. */
function countMonthsOnAir(db: Database, broadcaster_user_id: string): number {
  const shares = db(community_live_screen_sessions).where({ broadcaster_user_id });
  const months = new Set(shares.map(({ started_at }) => started_at.slice(0, 7)));
  const isOnAir = (monthsAgo: number) => months.has(monthStart(monthsAgo).slice(0, 7));
  let count = 0;
  for (let ago = isOnAir(0) ? 0 : 1; isOnAir(ago); ago += 1) count += 1;
  return count;
}

/** What counts towards which badge. Whoever has done enough waits until the service has looked at it. */
const goals = [
  { badge: 'first_answers', rule: 'first_answers', metric: 'replies', unit: 'people', target: 5, count: countWelcomed },
  { badge: 'good_host', rule: 'good_host', metric: 'events', unit: 'events', target: 5, count: countHosted },
  {
    badge: 'six_months_on_air',
    rule: 'on_air_6',
    metric: 'streak',
    unit: 'months',
    target: 6,
    count: countMonthsOnAir,
  },
];

export const read_my_reward_progress_v1 = rpc({}, ({ db, me: user_id }) => {
  const open = goals
    .filter(({ badge: badge_code }) => !db(profile_badges).has({ user_id, badge_code }))
    .map(({ badge: _, count, ...goal }) => {
      const current = count(db, user_id);
      return { ...goal, period: 'total', current, status: current < goal.target ? 'counting' : 'pending' };
    });
  const place = findRank(db, user_id)?.rank;
  const league = { rule: 'support_league', metric: 'rank', unit: 'place', target: 5, status: 'counting' };
  return {
    ok: true,
    items: [...open, ...(place ? [{ ...league, period: monthStart().slice(0, 7), current: place }] : [])],
  };
});
