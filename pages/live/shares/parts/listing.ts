/*
 * Reads live streams page by page, singly, by subject or as a bare count. Rows become sessions
 * through mapLiveShareRow, and those with a live status are then checked against heartbeats read
 * separately, so a status alone isn't enough to be shown. listVisibleLiveShares repeats this with
 * a moving cursor until its page is full. listLiveSharesOf reads only ids and passes each through
 * getVisibleLiveShareById, so both go by the same rule. Nothing is remembered between calls.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { isCount } from '#core/values/isCount.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { isLiveHeartbeatFresh, isLiveStatus } from '../liveScreenShareLiveness.ts';
import { sortLiveShares } from '../liveScreenShareScoring.ts';
import { LIVE_SHARE_COLUMNS, type LiveShareRow, type LiveShareSession, mapLiveShareRow } from '../liveShare.ts';
import { nameLiveRefusal, sessionIdMissing } from './liveRefusals.ts';

export interface LiveShareCursor {
  readonly startedAt: string;
  readonly id: string;
}

/** By whom, or where. */
export type LiveShareSubject =
  { readonly broadcaster_user_id: string } | { readonly community_id: string } | { readonly channel_id: string };

export interface LiveSharePage {
  readonly items: readonly LiveShareSession[];
  /** Where the next page begins; null after the last. */
  readonly nextCursor: LiveShareCursor | null;
}

export interface LiveShareListOptions {
  /** Whose streams, or of which category. "following_or_friends" is what the home page shows. */
  readonly filter?: string;
  /** Within the page: pages themselves follow each other from the newest to the oldest. */
  readonly sort?: 'recommended' | 'viewers';
  readonly limit?: number;
  readonly cursor?: LiveShareCursor | null;
}

const usualLimit = 48;
const mostRows = 100;
/** Of one person or one community. */
const mostOfOne = 12;
/** The home page asks the backend no more often than this for one page. */
const homePasses = 4;

const failures = {
  list: failure('LIVE_LIST_FAILED', 'Could not load live screen shares.'),
  freshness: failure('LIVE_LIST_FAILED', 'Could not verify live screen shares. Please retry.'),
  changing: failure('LIVE_LIST_FAILED', 'Live freshness changed while loading. Please retry.'),
  circle: failure('LIVE_LIST_FAILED', 'Could not safely finish loading live screen shares.'),
  one: failure('LIVE_LIST_FAILED', 'Could not load this live stream.'),
  gone: failure('LIVE_NOT_FOUND', 'This live stream is unavailable.'),
  count: failure('LIVE_LIST_FAILED', 'Could not load the Live Now directory count.'),
};

/**
 * Cuts off fractions and keeps the limit from 1 to 100: 12.9 gives 12, 0 gives 1 and 500 gives
 * 100. A missing limit becomes NaN, which isn't finite and so gives 48, as Infinity does.
 */
const clampLiveListLimit = (limit = Number.NaN): number =>
  Number.isFinite(limit) ? Math.min(mostRows, Math.max(1, Math.trunc(limit))) : usualLimit;

export function createListing({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  // Maps ids to their last heartbeat. An id whose row isn't returned has no entry, so looking it
  // up gives undefined, while a row without a heartbeat gives null.
  const readHeartbeats = (ids: readonly string[]) =>
    ask(
      getClient,
      client => client.from('community_live_screen_sessions').select('id, last_heartbeat_at').in('id', ids),
      failures.freshness,
      (rows: { id: string; last_heartbeat_at: string | null }[]) =>
        new Map(rows.map(row => [row.id, row.last_heartbeat_at])),
    ).then(nameLiveRefusal);

  /** Leaves out the streams behind which there is nobody any more. */
  async function keepFresh(shares: readonly LiveShareSession[]): Promise<ServiceResult<readonly LiveShareSession[]>> {
    // Only live statuses need a heartbeat, and an id listed twice is asked for once. Without such
    // ids the query is skipped and the shares go back as they came.
    const ids = [...new Set(shares.flatMap(({ id, status }) => (isLiveStatus(status) ? id : [])))];
    if (!ids.length) return { ok: true, data: shares };
    const heartbeats = await readHeartbeats(ids);
    // Failed heartbeats fail the whole reading, so unchecked streams aren't passed off as live.
    // The filter keeps order and the very same objects, which the paging below compares by
    // identity.
    return heartbeats.ok ? { ok: true, data: shares.filter(share => isAlive(share, heartbeats.data)) } : heartbeats;
  }

  // Evens out the three shapes an answer can have: null becomes an empty list, a single row a list
  // of one, and a list stays as it is.
  const toShares = (rows: LiveShareRow | LiveShareRow[] | null) => [rows ?? []].flat().map(mapLiveShareRow);

  /** Older backends have only the table. */
  async function readShare(target_session_id: string): Promise<ServiceResult<readonly LiveShareSession[]>> {
    const procedure = 'get_visible_live_screen_session';
    const answer = await ask(getClient, client => client.rpc(procedure, { target_session_id }), failures.one, toShares);
    // Only NOT_OFFERED leads on to the table. Any other error is an answer in itself and is
    // returned.
    if (answer.ok || answer.error.code !== 'NOT_OFFERED') return answer;
    return ask(
      getClient,
      client =>
        client
          .from('community_live_screen_sessions')
          .select(LIVE_SHARE_COLUMNS)
          .eq('id', target_session_id)
          .in('status', ['live', 'reconnecting'])
          .limit(1),
      failures.one,
      toShares,
    );
  }

  /** Also one that has ended, which says so itself. */
  async function getVisibleLiveShareById(id: string): Promise<ServiceResult<LiveShareSession>> {
    const target_session_id = id.trim();
    if (!target_session_id) return sessionIdMissing;
    // Side by side, as people wait for the picture.
    const [answer, heartbeats] = await Promise.all([
      readShare(target_session_id).then(nameLiveRefusal),
      readHeartbeats([target_session_id]),
    ]);
    // The order of these checks decides which error is seen: a failed reading of the stream comes
    // before a missing one, and that before failed heartbeats.
    if (!answer.ok) return answer;
    const [share] = answer.data;
    if (!share) return failures.gone;
    // Heartbeats matter only for a live status. An ended stream is still returned when they
    // couldn't be read.
    if (isLiveStatus(share.status) && !heartbeats.ok) return heartbeats;
    return !heartbeats.ok || isAlive(share, heartbeats.data) ? { ok: true, data: share } : failures.gone;
  }

  return {
    /** Reads on until a page is full, as some of what the backend lists may have fallen silent. */
    async listVisibleLiveShares(options: LiveShareListOptions = {}): Promise<ServiceResult<LiveSharePage>> {
      const { filter = 'all', sort = 'recommended' } = options;
      const isHome = filter === 'following_or_friends';
      const size = clampLiveListLimit(options.limit);
      // Asks for four times the page, to have spare rows when some are dropped: a size of 12 asks
      // for 48, and 48 would ask for 192 but stops at 100.
      const target_limit = Math.min(mostRows, 4 * size);
      const found = new Map<string, LiveShareSession>();
      const used = new Set<string>();
      let cursor = options.cursor ?? null;
      const finish = (nextCursor: LiveShareCursor | null) => {
        // Sorting comes last and touches only this page. The next cursor is taken from the
        // backend's order, not from the sorted items.
        const items = sortLiveShares([...found.values()], sort);
        return { ok: true, data: { items, nextCursor } } as const;
      };
      for (let pass = 1; ; pass += 1) {
        // A fifth pass for the home page fails and gives up what was found so far, rather than
        // returning a short page with a cursor.
        if (isHome && pass > homePasses) return failures.changing;
        // The caller's own cursor is remembered too, so even the first answer can't lead back to
        // where it began.
        if (cursor) used.add(keyOf(cursor));
        const page = { target_limit, target_cursor_started_at: cursor?.startedAt ?? null };
        const request = { ...page, target_cursor_id: cursor?.id ?? null };
        const answer = await ask(
          getClient,
          client => (isHome ? readHome(client, request) : readAll(client, filter, request)),
          failures.list,
          (rows: LiveShareRow[]) => rows.map(mapLiveShareRow),
        ).then(nameLiveRefusal);
        if (!answer.ok) return answer;
        const batch = answer.data;
        const fresh = await keepFresh(batch);
        if (!fresh.ok) return fresh;

        // Starts at the last row of the unfiltered batch, so that silent streams at its end are
        // passed over as well. If the page fills earlier, it moves back to the stream that filled
        // it. With a size of 2 and rows A, B, C, D of which B is silent, A and C are taken, the
        // cursor stands at C, and D is left for the next page.
        let taken = batch.at(-1);
        for (const share of fresh.data) {
          // A stream listed again by a later pass neither replaces the first nor counts towards
          // the size.
          if (found.has(share.id)) continue;
          found.set(share.id, share);
          if (found.size < size) continue;
          taken = share;
          break;
        }
        const isFull = found.size >= size;
        // A short batch means the backend has no more, but the list is finished only if the batch
        // was also used to its last row. Of 30 rows out of 48 asked for, a page of 12 filled at
        // the twelfth still gets a cursor, so the other 18 aren't lost.
        const isRead = batch.length < target_limit && taken === batch.at(-1);
        if (!taken || isRead) return finish(null);
        cursor = { startedAt: taken.startedAt, id: taken.id };
        // A cursor seen before would bring the same rows again, and the loop would have no end.
        if (used.has(keyOf(cursor))) return failures.circle;
        if (isFull) return finish(cursor);
      }
    },

    /** What one person or one community shows, however much is live elsewhere. */
    async listLiveSharesOf(subject: LiveShareSubject): Promise<ServiceResult<readonly LiveShareSession[]>> {
      // The limit of 12 applies to ids, before anything is known of visibility or heartbeats, so
      // fewer streams may come out.
      const ids = await ask(
        getClient,
        client =>
          client
            .from('community_live_screen_sessions')
            .select('id')
            .match(subject)
            .in('status', ['starting', 'live', 'reconnecting'])
            .order('started_at', { ascending: false })
            .limit(mostOfOne),
        failures.list,
        (rows: { id: string }[]) => rows.map(({ id }) => id),
      ).then(nameLiveRefusal);
      if (!ids.ok) return ids;
      const shares: LiveShareSession[] = [];
      // All are read at once, yet the answers keep the order of the ids, newest first.
      for (const answer of await Promise.all(ids.data.map(getVisibleLiveShareById))) {
        if (answer.ok && isLiveStatus(answer.data.status)) shares.push(answer.data);
        // What couldn't be read may well be live.
        if (!answer.ok && !isHidden(answer.error.code)) return answer;
      }
      return { ok: true, data: shares };
    },

    getVisibleLiveShareById,

    countLiveNowDirectory: (): Promise<ServiceResult<number>> =>
      ask(
        getClient,
        client => client.rpc('count_live_now_directory_v1'),
        failures.count,
        (count: unknown) => (isCount(count) ? count : undefined),
      ).then(nameLiveRefusal),
  };
}

/**
 * A status that isn't live passes without a heartbeat, which is how an ended stream stays readable
 * by its id.
 */
const isAlive = ({ id, status }: LiveShareSession, heartbeats: ReadonlyMap<string, string | null>): boolean =>
  !isLiveStatus(status) || isLiveHeartbeatFresh(heartbeats.get(id));

/** Whether the stream is over or isn't for this person. */
const isHidden = (code: string): boolean => code === 'LIVE_NOT_FOUND' || code === 'LIVE_FORBIDDEN';

/**
 * The start time alone wouldn't do, as two streams may share it.
 */
const keyOf = ({ startedAt, id }: LiveShareCursor): string => `${startedAt}:${id}`;

const readHome = (client: SupabaseClient, page: object) => client.rpc('list_home_live_screen_sessions_v1', page);

/**
 * The cursor is made of a start time, so the backend's order stays at newest whatever sort the
 * page was asked for.
 */
const readAll = (client: SupabaseClient, target_filter: string, page: object) =>
  client.rpc('list_visible_live_screen_sessions', { ...page, target_filter, target_sort: 'newest' });
