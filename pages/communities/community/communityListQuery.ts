import type { PostgrestError, SupabaseClient } from '@supabase/supabase-js';
import { readOwnId } from '#core/backend/serviceBackend.ts';
import { isUuid } from '#core/values/isUuid.ts';
import {
  COMMUNITY_SELECT_COLUMNS,
  type CommunityRecord,
  type CommunityRow,
  LEGACY_COMMUNITY_SELECT_COLUMNS,
  mapCommunityRow,
} from '../records/communityRecord.ts';
import { type CommunityPageCursor, isBefore, isPageCursor } from './list/pageCursor.ts';

export interface CommunityPage {
  readonly items: readonly CommunityRecord[];
  /** Null on the last page. */
  readonly nextCursor: CommunityPageCursor | null;
}

export interface CommunityPageOptions {
  /** 1 to 100. */
  limit?: number;
  cursor?: CommunityPageCursor | null;
  signal?: AbortSignal;
}

type ListAnswer<Data> = { data: Data; error: null } | { data: null; error: unknown };

const largestPage = 100;
const mostPages = 100;

/** One page of the signed-in person's communities, the oldest first. */
export const listCurrentUserCommunitiesPage = (
  client: SupabaseClient,
  options: CommunityPageOptions = {},
): Promise<ListAnswer<CommunityPage>> =>
  answer(async () => {
    const { limit = largestPage, cursor = null, signal } = options;
    const isValid = Number.isInteger(limit) && limit >= 1 && limit <= largestPage && (!cursor || isPageCursor(cursor));
    if (!isValid) throw new Error('COMMUNITY_PAGE_INVALID');
    signal?.throwIfAborted();
    return forSignedInUser(client, userId => readPage({ client, userId, isLegacy: false }, { limit, cursor, signal }));
  });

/** All of them. */
export const listAllCurrentUserCommunities = (client: SupabaseClient): Promise<ListAnswer<CommunityRecord[]>> =>
  answer(() =>
    forSignedInUser(client, async userId => {
      const listing = { client, userId, isLegacy: false };
      const found: CommunityRecord[] = [];
      let cursor: CommunityPageCursor | null = null;
      for (let count = 0; count < mostPages; count++) {
        const page: CommunityPage = await readPage(listing, { limit: largestPage, cursor });
        found.push(...page.items);
        cursor = page.nextCursor;
        if (!cursor) return found;
      }
      throw new Error('COMMUNITY_LIST_PAGE_LIMIT_EXCEEDED');
    }),
  );

async function answer<Data>(read: () => Promise<Data>): Promise<ListAnswer<Data>> {
  try {
    return { data: await read(), error: null };
  } catch (error) {
    return { data: null, error };
  }
}

async function forSignedInUser<Data>(client: SupabaseClient, read: (userId: string) => Promise<Data>): Promise<Data> {
  const userId = await readOwnId(client);
  if (!isUuid(userId)) throw new Error('AUTH_REQUIRED');
  const found = await read(userId);
  if ((await readOwnId(client)) !== userId) throw new Error('COMMUNITY_SCOPE_CHANGED');
  return found;
}

interface Listing {
  client: SupabaseClient;
  userId: string;
  /** The backend's communities have no kind yet; found out on the first page. */
  isLegacy: boolean;
}

interface PageRequest {
  limit: number;
  cursor: CommunityPageCursor | null;
  signal?: AbortSignal | undefined;
}

async function readPage(listing: Listing, page: PageRequest): Promise<CommunityPage> {
  let reply = await requestPage(listing, page);
  if (!listing.isLegacy && lacksKind(reply.error)) {
    listing.isLegacy = true;
    reply = await requestPage(listing, page);
  }
  if (reply.error) throw reply.error;
  const rows: unknown = reply.data;
  if (!Array.isArray(rows) || !isInOrder(rows, page)) throw new Error('COMMUNITY_PAGE_INVALID_RESPONSE');
  // One row more than asked for says that others follow.
  const items = rows.slice(0, page.limit).map((row: CommunityRow) => ({
    ...mapCommunityRow(listing.isLegacy ? { ...row, kind: 'text' } : row),
    currentUserMembershipUserId: listing.userId,
  }));
  const last = items.at(-1);
  return { items, nextCursor: last && rows.length > page.limit ? { createdAt: last.createdAt, id: last.id } : null };
}

function requestPage({ client, isLegacy }: Listing, { limit, cursor, signal }: PageRequest) {
  const columns: string = isLegacy ? LEGACY_COMMUNITY_SELECT_COLUMNS : COMMUNITY_SELECT_COLUMNS;
  const request = client
    .rpc('list_current_user_communities_page_v1', {
      page_size: limit,
      after_created_at: cursor?.createdAt ?? null,
      after_id: cursor?.id ?? null,
    })
    .select(columns)
    .order('created_at')
    .order('id');
  return signal ? request.abortSignal(signal) : request;
}

const lacksKind = (error: PostgrestError | null): boolean =>
  error !== null &&
  ['42703', 'PGRST204'].includes(error.code) &&
  /\bkind\b/i.test([error.message, error.details, error.hint].join(' '));

/** A page that repeats or skips back would make the listing endless. */
function isInOrder(rows: readonly CommunityRow[], { limit, cursor }: PageRequest): boolean {
  const places = rows.map(({ created_at: createdAt, id }) => ({ createdAt, id }));
  return (
    rows.length <= limit + 1 &&
    places.every((place, index) => {
      const previous = places[index - 1] ?? cursor;
      return isPageCursor(place) && (!previous || isBefore(previous, place));
    })
  );
}
