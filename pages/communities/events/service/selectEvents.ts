import type { SupabaseClient } from '@supabase/supabase-js';
import { readAllRows, readByIds } from '#core/backend/bulkReads.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { readOwnId } from '#core/backend/serviceBackend.ts';
import { type CommunityEventRow, eventSelectColumns } from '../communityEvent.ts';
import { usualEventLength } from '../eventCountdownStatus.ts';

type EventListFilter =
  | 'upcoming'
  | 'discover'
  | 'going'
  | 'invites'
  /** What the person has set aside, whenever it is or was. */
  | 'saved'
  | 'created'
  | 'past'
  | 'today'
  | 'week'
  | 'month'
  | 'online'
  | 'community'
  | 'featured'
  /** With the drafts that the person may see. */
  | 'planned';

export interface EventListOptions {
  /** Only events of these communities. */
  readonly communityIds?: readonly string[];
  /** Without one what goes on or comes. */
  readonly filter?: EventListFilter;
  readonly search?: string;
  readonly limit?: number;
  readonly signal?: AbortSignal;
}

const dayMs = 86_400_000;
const mostOwn = 500;

/** The rows of one list. Its order is that of the start; lists that look back begin with the newest. */
export async function selectEvents(client: SupabaseClient, options: EventListOptions) {
  const { filter = 'upcoming', communityIds, search = '', limit = 100, signal } = options;
  const isLookingBack = filter === 'past' || filter === 'created';
  const userId = filter === 'created' && ((await readOwnId(client)) ?? '');

  function select(ids?: readonly string[]) {
    let events = client.from('community_events').select<string, CommunityEventRow>(eventSelectColumns);
    if (ids) events = events.in('id', ids);
    if (communityIds) events = events.in('community_id', communityIds);
    if (userId !== false) events = events.eq('created_by', userId);
    else if (filter === 'saved') events = events.neq('status', 'draft');
    else if (filter === 'past') events = events.or(`${isOver()},cancelled_at.not.is.null`);
    else
      events = events
        .in('status', [...(filter === 'planned' ? ['draft'] : []), 'published', 'live'])
        .is('cancelled_at', null)
        .or(isNotOver());
    if (filter === 'discover') events = events.eq('visibility', 'public');
    if (filter === 'online') events = events.in('location_type', ['voice_room', 'video_room', 'external', 'online']);
    if (filter === 'community') events = events.not('community_id', 'is', null);
    if (filter === 'featured') events = events.gte('featured_until', new Date(serverClock.now()).toISOString());
    const last = lastStart[filter]?.();
    if (last) events = events.lte('starts_at', last.toISOString());
    if (filter === 'today')
      events = events.gte('starts_at', new Date(new Date(serverClock.now()).setHours(0, 0, 0, 0)).toISOString());
    if (search.trim()) events = events.or(contains(search));
    const found = events.order('starts_at', { ascending: !isLookingBack }).limit(Math.min(250, Math.max(1, limit)));
    return signal ? found.abortSignal(signal) : found;
  }

  const findOwn = ownEvents[filter as keyof typeof ownEvents];
  if (!findOwn) return select();
  // Asked for by their ids, one's own aren't pushed out by what everybody plans.
  const own = await findOwn(client);
  if (own.error) return own;
  const ids = own.data.flatMap(row => Object.values(row));
  const events = await readByIds(ids, select);
  events.data.sort((one, other) => one.starts_at.localeCompare(other.starts_at)).splice(limit);
  return events;
}

/** One column, which names the event. */
type OwnRow = Record<string, string>;

/** Whose ids are found first. The backend gives everybody only their own answers and bookmarks. */
const ownEvents = {
  // Those who wait for a place mean to come as well.
  // Nobody has agreed that answers say when they were given, so all of them are read.
  going: (client: SupabaseClient) =>
    readAllRows((from, to) =>
      client
        .from('community_event_rsvps')
        .select<string, OwnRow>('event_id')
        .in('status', ['going', 'maybe', 'waitlisted', 'pending_approval'])
        .order('event_id')
        .range(from, to),
    ),
  invites: async (client: SupabaseClient) =>
    client
      .from('event_invitations')
      .select<string, OwnRow>('event_id')
      .eq('user_id', (await readOwnId(client)) ?? '')
      .eq('status', 'pending')
      .order('created_at', { ascending: false })
      .limit(mostOwn),
  saved: (client: SupabaseClient) =>
    client
      .from('bookmarks')
      .select<string, OwnRow>('content_id')
      .eq('content_type', 'event')
      .order('created_at', { ascending: false })
      .limit(mostOwn),
};

const lastStart: Partial<Record<EventListFilter, () => Date>> = {
  today: () => new Date(new Date(serverClock.now()).setHours(23, 59, 59, 999)),
  week: () => new Date(serverClock.now() + 7 * dayMs),
  month: () => new Date(serverClock.now() + 30 * dayMs),
};

const times = () => {
  const now = serverClock.now();
  return { now: new Date(now).toISOString(), openEnd: new Date(now - usualEventLength).toISOString() };
};
function isNotOver() {
  const { now, openEnd } = times();
  return `ends_at.gte."${now}",and(ends_at.is.null,starts_at.gte."${openEnd}")`;
}
function isOver() {
  const { now, openEnd } = times();
  return `ends_at.lt."${now}",and(ends_at.is.null,starts_at.lt."${openEnd}")`;
}

/** What was typed may hold signs that mean something in a filter or a pattern. */
function contains(search: string): string {
  const text = search
    .trim()
    .replace(/[%_*,\\]/g, ' ')
    .replaceAll('"', '\\"');
  return ['title', 'description', 'short_description'].map(column => `${column}.ilike."%${text}%"`).join();
}
