/*
 * Asks the backend for ranks, rankings, supporters and earnings, and turns its untyped replies
 * into typed results. Each method names a remote function and a reader; `call` sends the request
 * and gives the reply to the reader. A reader returns undefined for what it can't accept, and
 * `unreadable` is the failure that goes with it. Components therefore needn't check shapes again,
 * only the nulls and empty lists that the types allow.
 */
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** A creator's place this month. Whoever has no support yet has none. */
export interface SupportLeagueRank {
  readonly monthStart: string;
  /**
   * Null together with `bonusPoints`; otherwise both are at least 1.
   */
  readonly rank: number | null;
  readonly bonusPoints: number | null;
}

export interface RankedCreator {
  readonly creatorId: string;
  /**
   * Empty, never null, if the backend gave no text. The same holds for `username`.
   */
  readonly displayName: string;
  readonly username: string;
  readonly rankingPoints: number;
}

interface MonthlyRanking {
  readonly monthStart: string;
  readonly entries: readonly RankedCreator[];
}

interface MonthlySupporter {
  readonly rank: number;
  /** Nothing for those who gave without their name. */
  readonly name: string | null;
  /** Nothing where the creator keeps amounts to themselves. */
  readonly rankingPoints: number | null;
}

interface MonthlySupporters {
  /** The creator keeps them to themselves. */
  readonly isHidden: boolean;
  readonly entries: readonly MonthlySupporter[];
}

interface GiftEarnings {
  readonly monthStart: string;
  readonly rankingPoints: number;
  /** In the smallest unit of the currency. */
  readonly heldMinor: number;
  /**
   * Three capital letters, such as `TRY`.
   */
  readonly currency: string;
}

type Reply = Readonly<Record<string, unknown>>;

const unreadable = failure('SUPPORT_LEAGUE_FAILED', 'The support league gave no readable answer.');
/**
 * The most entries asked for, in the ranking and among supporters alike.
 */
const longestList = 20;

/**
 * The first day of a month, the form `listMonths` writes: `2026-13-01` and `2026-12-02` are both
 * refused.
 */
const isMonthStart = (value: unknown): value is string =>
  typeof value === 'string' && /^\d{4}-(0[1-9]|1[0-2])-01$/.test(value);
/**
 * Strings such as `'5'`, fractions and numbers too large to be exact fail the first check;
 * `Number` is there for the comparison, since the type is unknown.
 */
const isWhole = (value: unknown, least = 0): value is number => Number.isSafeInteger(value) && Number(value) >= least;
/**
 * Blank text becomes empty too, so `||` can move on to the next name.
 */
const textOf = (value: unknown): string => (typeof value === 'string' ? value.trim() : '');

/** Half a place would be a wrong one: whatever isn't whole counts as unreadable. */
export function readLeagueRank({ ok, monthStart, rank, bonusPoints }: Reply): SupportLeagueRank | undefined {
  if (ok !== true || !isMonthStart(monthStart)) return undefined;
  // No place yet is a proper answer. With only one of them null the next line refuses the reply,
  // as `isWhole` doesn't take null.
  if (rank === null && bonusPoints === null) return { monthStart, rank, bonusPoints };
  return isWhole(rank, 1) && isWhole(bonusPoints, 1) ? { monthStart, rank, bonusPoints } : undefined;
}

/** Nothing if a single entry can't be read: those behind it would stand in the wrong place. */
function readEntries<Entry>(reply: Reply, read: (entry: Reply) => Entry | undefined): Entry[] | undefined {
  if (!Array.isArray(reply.entries)) return undefined;
  const entries = reply.entries.map(entry => (isRecord(entry) ? read(entry) : undefined));
  // An empty array passes and stays an empty list. It is truthy, so the callers' `entries &&`
  // keeps it as well.
  return entries.includes(undefined) ? undefined : (entries as Entry[]);
}

function readRanking(reply: Reply): MonthlyRanking | undefined {
  const { monthStart } = reply;
  const entries = readEntries(reply, ({ creatorId, displayName, username, rankingPoints }) =>
    typeof creatorId === 'string' && isWhole(rankingPoints)
      ? { creatorId, rankingPoints, displayName: textOf(displayName), username: textOf(username) }
      : undefined,
  );
  return entries && isMonthStart(monthStart) ? { monthStart, entries } : undefined;
}

function readSupporters(reply: Reply): MonthlySupporters | undefined {
  // The display name comes first, then the username. Null remains only if both are blank.
  const entries = readEntries(reply, ({ rank, displayName, username, rankingPoints }) =>
    isWhole(rank, 1) && (rankingPoints === null || isWhole(rankingPoints))
      ? { rank, rankingPoints, name: textOf(displayName) || textOf(username) || null }
      : undefined,
  );
  // Hidden only if the backend says exactly true; a missing value counts as open.
  return entries && { isHidden: reply.isHidden === true, entries };
}

/** By their ids: the places 1 to 5. */
export type FeaturedCreators = ReadonlyMap<string, number>;

/**
 * Entries that can't be read are dropped one by one here, because each brings its own rank and the
 * others keep their places. Without a list the map is empty, so this reader never refuses a reply.
 * Of two entries for one person the later one counts.
 */
const readFeatured = ({ entries }: Reply): FeaturedCreators =>
  new Map(
    (Array.isArray(entries) ? entries : []).flatMap((entry: unknown) => {
      const { userId, rank } = isRecord(entry) ? entry : {};
      return typeof userId === 'string' && isWhole(rank, 1) && rank <= 5 ? [[userId, rank] as const] : [];
    }),
  );

function readEarnings({ monthStart, rankingPoints, heldMinor, currency }: Reply): GiftEarnings | undefined {
  const isCurrency = typeof currency === 'string' && /^[A-Z]{3}$/.test(currency);
  // Zero is fine for both amounts, a negative or broken one refuses the whole reply.
  if (!isMonthStart(monthStart) || !isWhole(rankingPoints) || !isWhole(heldMinor) || !isCurrency) return undefined;
  return { monthStart, rankingPoints, heldMinor, currency };
}

/** Which creators get the most support each month, and from whom. */
function createSupportLeagueService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  // Only `ok: false` is turned away here; a reply without `ok` goes on to the reader.
  // `readLeagueRank` is stricter and wants it to be true.
  const call = <Data>(
    name: string,
    args: object,
    read: (reply: Reply) => Data | undefined,
  ): Promise<ServiceResult<Data>> =>
    ask(
      getClient,
      client => client.rpc(name, args),
      unreadable,
      (reply: unknown) => (isRecord(reply) && reply.ok !== false ? read(reply) : undefined),
    );
  return {
    // The parameters' names are also the names of the arguments sent, here and below, so renaming
    // one changes the request.
    readRank: (p_publisher_user_id: string) =>
      call('read_support_league_rank_v1', { p_publisher_user_id }, readLeagueRank),

    /** Without a month it's the present one. */
    listRanking: (p_month: string | null = null, p_category: string | null = null) =>
      call('list_monthly_live_kivo_ranking_v1', { p_month, p_category, p_limit: longestList }, readRanking),

    listSupporters: (p_creator_user_id: string, p_month: string) =>
      call(
        'list_monthly_live_kivo_supporters_v1',
        { p_creator_user_id, p_month, p_limit: longestList },
        readSupporters,
      ),

    /** Those who stand in front this month. */
    listFeatured: () => call('read_support_league_featured_v1', {}, readFeatured),

    readOwnEarnings: () => call('read_my_kivo_gift_earnings', {}, readEarnings),
  };
}

/**
 * Taken from the code above, and `demoLeague` is declared with it: a method added there is needed
 * in the demo too.
 */
export type SupportLeagueService = ReturnType<typeof createSupportLeagueService>;

export const supportLeagueService: SupportLeagueService = createSupportLeagueService(serviceBackend);
