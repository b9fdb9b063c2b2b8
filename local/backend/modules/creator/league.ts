/*
 * Stores the gifts and ranks creators and supporters by the points of one month. Each ranking
 * filters the gifts by month_start, adds up points per person in a map and hands it to rank, which
 * sorts and numbers the entries. Names are added only to entries that will be returned, and the
 * list of supporters also follows the creator's wishes about hiding names, amounts or the whole
 * list.
 */
import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, id, int, now, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { isPublisher } from '../live/publishers.ts';
import { shareCategory } from '../live/shares.ts';
import { profiles } from '../people/profiles.ts';
import { settingsOf } from './giftSettings.ts';

/** Every gift that creators were given in their streams. */
export const live_kivo_support = table(
  {
    id,
    creator_user_id: uuid.refs('profiles', 'cascade'),
    supporter_user_id: uuid.refs('profiles', 'cascade'),
    /** A stream may be deleted with its community; what was given in it stays. */
    session_id: uuid.null.index,
    /** Its first day: `2026-12-01`. */
    month_start: text.index,
    category: shareCategory.default('other'),
    /** Kivo, each of which counts one point. */
    points: int,
    /** So many of them came with a subscription. */
    bonus_points: int.default(0),
    message: text.null,
    is_name_hidden: bool.default(false),
    /** Whoever sends it again has given it once. */
    request_id: text.null,
    created_at: now,
    thanked_at: time.null,
    is_pinned: bool.default(false),
    is_message_hidden: bool.default(false),
  },
  { unique: [['supporter_user_id', 'request_id']] },
);

export type Gift = Row<typeof live_kivo_support>;

/**
 * Uses UTC throughout, so the month turns at the same moment for everybody. Date.UTC carries a
 * negative month over into the year before: in January 2027, monthsAgo = 1 asks for month -1 and
 * gives '2026-12-01'.
 */
export const monthStart = (monthsAgo = 0): string => {
  const now = new Date();
  return new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() - monthsAgo, 1)).toISOString().slice(0, 10);
};

/** The most supported first; whoever has as much as somebody else stands in a steady order. */
function rank(points: ReadonlyMap<string, number>) {
  // Equal points are ordered by user id and still get different ranks: two people with 300 stand
  // at 1 and 2, in the same order on each call.
  const order = [...points].sort(([one, few], [other, many]) => many - few || one.localeCompare(other));
  return order.map(([user_id, rankingPoints], at) => ({ user_id, rankingPoints, rank: at + 1 }));
}

function listCreators(db: Database, month_start: string, category: string | null = null) {
  const points = new Map<string, number>();
  for (const support of db(live_kivo_support).where({ month_start })) {
    const { creator_user_id: creator } = support;
    // Gifts to somebody who is no publisher now are skipped, although they stay in the table. A
    // null category counts the gifts of all categories together.
    if ((category !== null && support.category !== category) || !isPublisher(db, creator)) continue;
    points.set(creator, (points.get(creator) ?? 0) + support.points);
  }
  return rank(points);
}

const nameOf = (db: Database, user_id: string) => {
  const { display_name: displayName, username } = db(profiles).need(user_id);
  return { displayName, username };
};

/**
 * Undefined when the creator has no gifts this month or isn't a publisher, which the rank request
 * turns into null for both rank and points.
 */
export const findRank = (db: Database, creator: string) =>
  listCreators(db, monthStart()).find(({ user_id }) => user_id === creator);

export const read_support_league_rank_v1 = rpc({ p_publisher_user_id: uuid }, ({ db }, { p_publisher_user_id }) => {
  const month = monthStart();
  const own = findRank(db, p_publisher_user_id);
  return { ok: true, monthStart: month, rank: own?.rank ?? null, bonusPoints: own?.rankingPoints ?? null };
});

/**
 * Gives up to five user ids with their ranks and leaves out the points.
 */
export const read_support_league_featured_v1 = rpc({}, ({ db }) => ({
  ok: true,
  entries: listCreators(db, monthStart())
    .slice(0, 5)
    .map(({ user_id: userId, rank }) => ({ userId, rank })),
}));

export const list_monthly_live_kivo_ranking_v1 = rpc(
  { p_month: text.null, p_category: shareCategory.null, p_limit: int },
  ({ db }, { p_month, p_category, p_limit }) => {
    const month = p_month ?? monthStart();
    // The limit is applied after ranking, so it cuts off the lowest entries. The entries carry no
    // rank of their own; their order shows it.
    const entries = listCreators(db, month, p_category).slice(0, p_limit);
    return {
      ok: true,
      monthStart: month,
      entries: entries.map(({ user_id, rankingPoints }) => ({
        creatorId: user_id,
        rankingPoints,
        ...nameOf(db, user_id),
      })),
    };
  },
);

/** Those who gave without their name stand there without it. Creators may keep the whole list to themselves. */
export const list_monthly_live_kivo_supporters_v1 = rpc(
  { p_creator_user_id: uuid, p_month: text, p_limit: int },
  ({ db, me }, { p_creator_user_id: creator_user_id, p_month: month_start, p_limit }) => {
    const { hide_supporter_list, hide_amounts } = settingsOf(db, creator_user_id);
    const isOwn = me === creator_user_id;
    // Answers with ok and no entries instead of a refusal, and isHidden tells this apart from a
    // month without gifts. Creators pass this check for their own list.
    if (hide_supporter_list && !isOwn) return { ok: true, ...beyond({ isHidden: true }), entries: [] };
    const given = db(live_kivo_support).where({ creator_user_id, month_start });
    const points = new Map<string, number>();
    for (const { supporter_user_id, points: more } of given) {
      points.set(supporter_user_id, (points.get(supporter_user_id) ?? 0) + more);
    }
    // One hidden gift in the month is enough to hide the name on the person's whole entry: 100
    // given openly and 50 hidden make a single entry of 150 without a name.
    const isHidden = (user: string) => given.some(one => one.supporter_user_id === user && one.is_name_hidden);
    // The user_id is taken out of the entry and not returned, as it would reveal who stands behind
    // a hidden name. For such a person the spread of false adds nothing. Creators see the amounts
    // in their own list even when these are hidden from others.
    return {
      ok: true,
      entries: rank(points)
        .slice(0, p_limit)
        .map(({ user_id, rankingPoints, ...entry }) => ({
          ...entry,
          rankingPoints: hide_amounts && !isOwn ? null : rankingPoints,
          ...(!isHidden(user_id) && nameOf(db, user_id)),
        })),
    };
  },
);
