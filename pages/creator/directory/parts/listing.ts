/*
 * Reads the streams that are live now, how many there are, and their categories, through three
 * database functions. A stream's row must pass the liveness check before it becomes an item, and
 * the listing keeps asking for rows until a page is full or the rows run out. The page ends with a
 * cursor, null at the end of the list, which the next query hands back. List and count write their
 * filters through the same helper, so both ask for the same streams. Refusals leave through the
 * shared renaming.
 */
import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { isCount } from '#core/values/isCount.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { isLiveHeartbeatFresh, isLiveNowCategoryId, isLiveStatus } from '#live/shares/liveScreenShareLiveness.ts';
import { type LiveShareRow, mapLiveShareRow } from '#live/shares/liveShare.ts';
import { isSafeMediaUrl } from '#ui/media/isSafeMediaUrl.ts';
import type { LiveNowCategory, LiveNowFilters, LiveNowItem, LiveNowPage, LiveNowQuery } from '../liveNowRecords.ts';
import { listFailed, nameRefusal } from './directoryRefusals.ts';
import { readPublisherKind } from './readPublisherKind.ts';

const usualLimit = 24;
/**
 * Caps the page as well as the rows of one request, so a limit of 50 leaves no room for an extra
 * row.
 */
const mostRows = 50;

interface DirectoryRow extends LiveShareRow {
  readonly last_heartbeat_at: string | null;
  readonly cover_image_url?: string | null;
  readonly thumbnail_url?: string | null;
  readonly broadcaster_avatar_url?: string | null;
  readonly publisher_badge_type?: string | null;
  readonly content_warning?: string | null;
  readonly age_restricted?: boolean | null;
  /**
   * Unless this is exactly true, toItem drops the preview address, even when the row carries one.
   */
  readonly muted_preview_allowed?: boolean | null;
  readonly muted_preview_url?: string | null;
}

/**
 * The cover is the first of the two addresses that passes the media check, so an unfit cover image
 * gives way to the thumbnail.
 */
function toItem(row: DirectoryRow): LiveNowItem {
  // A missing count becomes NaN, which fails the comparison below, as a negative one does: the
  // item then shows 0 but is marked as unknown. A count of 12.7 becomes 12.
  const viewers = Number(row.viewer_count ?? Number.NaN);
  const viewerCountKnown = viewers >= 0;
  return {
    ...mapLiveShareRow(row),
    viewerCount: viewerCountKnown ? Math.trunc(viewers) : 0,
    viewerCountKnown,
    coverImageUrl: [row.cover_image_url, row.thumbnail_url].find(isSafeMediaUrl)?.trim() ?? null,
    broadcasterAvatarUrl: row.broadcaster_avatar_url ?? null,
    badge: readPublisherKind(row.publisher_badge_type),
    contentWarning: row.content_warning?.trim() ?? '',
    isAgeRestricted: row.age_restricted === true,
    previewUrl: (row.muted_preview_allowed === true && row.muted_preview_url) || null,
  };
}

/**
 * Blank text becomes null and so counts as no filter: a search for ' ' finds what no search finds.
 */
const writeFilters = ({ search, category, language, followingOnly }: Partial<LiveNowFilters>) => ({
  p_search: search?.trim() || null,
  p_category: category?.trim() || null,
  p_language: language?.trim() || null,
  p_following_only: followingOnly === true,
});

export const createDirectoryListing = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** Goes on reading where streams have fallen silent, so that only the last page is shorter than asked for. */
  async listPublisherLiveNow(query: LiveNowQuery = {}): Promise<ServiceResult<LiveNowPage>> {
    const limit = Math.min(mostRows, Math.max(1, Math.trunc(query.limit ?? usualLimit)));
    // One row more than the page holds tells whether another page follows: for 24 items it asks
    // for 25. At 50 the cap swallows that row, and the check at the end of the loop decides
    // instead.
    const p_limit = Math.min(mostRows, limit + 1);
    const found = new Map<string, LiveNowItem>();
    let cursor = query.cursor ?? null;
    // Rows already used as a cursor, beginning with the caller's own. Meeting one again means that
    // reading no longer moves on, and the loop would never end.
    const used = new Set([cursor?.id]);
    for (;;) {
      const page = { p_limit, p_cursor_started_at: cursor?.startedAt ?? null, p_cursor_id: cursor?.id ?? null };
      const request = { ...writeFilters(query), ...page, p_sort: query.sort ?? 'viewers' };
      const answer = await ask(
        getClient,
        client => client.rpc('list_publisher_live_now', request),
        listFailed('Could not load Live Now.'),
        (rows: DirectoryRow[]) => rows,
      );
      if (!answer.ok) return nameRefusal(answer);
      for (const row of answer.data) {
        const isThere = isLiveStatus(row.status) && isLiveHeartbeatFresh(row.last_heartbeat_at);
        // A row may come again in a later batch when the order shifts between requests; the first
        // one stays.
        if (!isThere || found.has(row.id)) continue;
        // The page is full and one more live stream is there. The cursor points at the last item
        // kept, not at this row, which is left for the next page.
        if (found.size === limit) return finish(found, positionOf([...found.values()].at(-1)!));
        found.set(row.id, toItem(row));
      }
      const last = answer.data.at(-1);
      // Fewer rows than asked for means that nothing follows. This is checked after the rows were
      // taken, so the last few are not lost.
      if (!last || answer.data.length < p_limit) return finish(found, null);
      if (used.has(last.id)) return listFailed('Could not safely finish loading live broadcasts.');
      used.add(last.id);
      // Moves on from the last row read, even a silent one, so that a batch without any live
      // stream still brings the reading forward.
      cursor = { startedAt: last.started_at, id: last.id };
      // The batch was used up just as the page became full. More may follow or not, so the next
      // page can turn out empty.
      if (found.size === limit) return finish(found, cursor);
    }
  },

  countPublisherLiveNow: async (filters: Partial<LiveNowFilters>): Promise<ServiceResult<number>> =>
    nameRefusal(
      await ask(
        getClient,
        client => client.rpc('count_publisher_live_now', writeFilters(filters)),
        listFailed('Could not load the live broadcast count.'),
        (count: unknown) => (isCount(count) ? count : undefined),
      ),
    ),

  listLiveNowCategories: async (): Promise<ServiceResult<readonly LiveNowCategory[]>> =>
    nameRefusal(
      await ask(
        getClient,
        client => client.rpc('list_live_now_categories'),
        listFailed('Could not load Live Now categories.'),
        readCategories,
      ),
    ),
});

interface CategoryRow {
  readonly id: string;
  readonly kind: string;
  readonly count: unknown;
}

/** Two are no kinds of streams but whose they are. What isn't whole is left out, as is what comes a second time. */
function readCategories(rows: readonly CategoryRow[]): readonly LiveNowCategory[] {
  const found = new Map<string, LiveNowCategory>();
  for (const { id, kind, count } of rows) {
    // The two feeds must come as 'feed' and all other ids as 'category'. A row with id 'popular'
    // and kind 'category' is therefore dropped.
    const isOfKind = kind === (id === 'popular' || id === 'communities' ? 'feed' : 'category');
    if (isLiveNowCategoryId(id) && isOfKind && isCount(count) && !found.has(id)) found.set(id, { id, count });
  }
  return [...found.values()];
}

const positionOf = ({ startedAt, id }: LiveNowItem) => ({ startedAt, id });

const finish = (found: ReadonlyMap<string, LiveNowItem>, nextCursor: LiveNowPage['nextCursor']) =>
  ({ ok: true, data: { items: [...found.values()], nextCursor } }) as const;
