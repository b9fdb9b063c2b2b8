import { serverClock } from '#core/backend/serverClock.ts';

/** A stream that somebody has planned, as one viewer finds it. */
export interface BroadcasterScheduleItem {
  readonly id: string;
  readonly title: string;
  readonly description: string;
  readonly category: string;
  readonly startsAt: string;
  readonly endsAt: string | null;
  readonly timezone: string;
  /** As the backend keeps it. `liveScheduleStatus` says how it stands. */
  readonly status: string;
  readonly visibility: string;
  /** Null for a stream of no community. */
  readonly communityId: string | null;
  readonly channelId: string | null;
  readonly communityName: string | null;
  /** The stream that came of it. */
  readonly liveSessionId: string | null;
  readonly estimatedDurationMinutes: number | null;
  /** Whether this viewer will be reminded. */
  readonly reminderSet: boolean;
}

export interface LiveScheduleInput {
  readonly eventId?: string | null;
  readonly title: string;
  readonly description?: string;
  readonly startsAt: string;
  readonly endsAt?: string | null;
  readonly timezone: string;
  readonly category?: string;
  readonly visibility?: string;
  readonly communityId?: string | null;
  readonly channelId?: string | null;
}

export type ScheduleRow = Readonly<Partial<Record<string, string | number | boolean | null>>>;

const minute = 60_000;

function readDuration(row: ScheduleRow): number | null {
  const { estimated_duration_minutes: stored, starts_at, ends_at } = row;
  const minutes = Number(stored ?? Number.NaN);
  if (Number.isFinite(minutes)) return minutes;
  const between = Math.round((Date.parse(String(ends_at)) - Date.parse(String(starts_at))) / minute);
  return between > 0 ? between : null;
}

const textOf = (value: ScheduleRow[string]) => (value ? String(value) : null);

export const toBroadcasterScheduleItem = (row: ScheduleRow): BroadcasterScheduleItem => ({
  id: String(row.id ?? ''),
  title: String(row.title ?? ''),
  description: String(row.description ?? ''),
  category: String(row.category ?? 'livestream'),
  startsAt: String(row.starts_at ?? ''),
  endsAt: textOf(row.ends_at),
  timezone: String(row.timezone ?? 'UTC'),
  status: String(row.status ?? 'published'),
  visibility: String(row.visibility ?? 'public'),
  communityId: textOf(row.community_id),
  channelId: textOf(row.channel_id),
  communityName: textOf(row.community_name),
  liveSessionId: textOf(row.live_session_id),
  estimatedDurationMinutes: readDuration(row),
  reminderSet: Boolean(row.reminder_set),
});

export type LiveScheduleStatus = 'cancelled' | 'live_now' | 'completed' | 'upcoming';

/** Whoever isn't live a minute after the start doesn't come any more. */
export function liveScheduleStatus(
  { status, liveSessionId, startsAt }: Pick<BroadcasterScheduleItem, 'status' | 'liveSessionId' | 'startsAt'>,
  now = serverClock.now(),
): LiveScheduleStatus {
  if (status === 'cancelled') return 'cancelled';
  if (status === 'live' || liveSessionId) return 'live_now';
  return status === 'completed' || now - Date.parse(startsAt) > minute ? 'completed' : 'upcoming';
}

/** The first that hasn't begun, in whatever order they come. */
export const pickNextUpcomingBroadcast = (items: readonly BroadcasterScheduleItem[], now = serverClock.now()) =>
  items
    .filter(item => liveScheduleStatus(item, now) === 'upcoming' && Date.parse(item.startsAt) >= now)
    .sort((one, other) => Date.parse(one.startsAt) - Date.parse(other.startsAt))
    .at(0);
