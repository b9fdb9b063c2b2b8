import { isRecord } from '#core/values/isRecord.ts';
import { findTimeZone } from '#core/values/zonedTime.ts';
import type { EventAnswer } from './sharedEventSummary.ts';

const EVENT_TYPES = [
  'meeting',
  'voice',
  'release',
  'review',
  'social',
  'community_event',
  'voice_event',
  'radio_event',
  'podcast_event',
  'gaming_event',
  'announcement',
  'general',
  'private',
  'invite_only',
  'online',
  'physical',
  'video',
  'livestream',
  'tournament',
  'workshop',
  'conference',
  'education',
  'game',
] as const;
export type CommunityEventType = (typeof EVENT_TYPES)[number];

const statuses = ['draft', 'published', 'live', 'completed', 'cancelled'] as const;

const eventVisibilities = ['public', 'followers', 'community_only', 'private', 'secret'] as const;
export type EventVisibility = (typeof eventVisibilities)[number];

/** Something that happens at a certain time, in a community or wherever somebody invites to. */
export interface CommunityEvent {
  readonly id: string;
  /** Empty for an event of no community. */
  readonly communityId: string;
  readonly channelId?: string;
  readonly title: string;
  readonly shortDescription?: string;
  readonly description: string;
  readonly startsAt: string;
  /** Absent for an open end. */
  readonly endsAt?: string;
  readonly isAllDay: boolean;
  /** The time zone in which it was planned, by its IANA name; the person's own where that is unknown. */
  readonly scheduleTimezone: string;
  readonly recurrenceRule?: string;
  readonly type: CommunityEventType;
  readonly category: string;
  readonly tags: readonly string[];
  readonly status: (typeof statuses)[number];
  readonly visibility: EventVisibility;
  readonly attendeeVisibility: string;
  /** As it can be shown: of a stored picture, an address that holds for an hour. */
  readonly coverImage?: string;
  /** As the backend keeps it. */
  readonly storedCover?: string;
  readonly locationType: string;
  readonly locationData: Readonly<Record<string, unknown>>;
  readonly externalMeetingUrl?: string;
  readonly livekitRoomName?: string;
  /** Null for any number of people. */
  readonly capacity: number | null;
  readonly approvalRequired: boolean;
  readonly chatEnabled: boolean;
  readonly language?: string;
  readonly ageLimit: number | null;
  readonly rules?: string;
  readonly metadata: Readonly<Record<string, unknown>>;
  readonly createdBy: string;
  readonly createdAt: string;
  readonly updatedAt: string;
  readonly publishedAt?: string;
  readonly liveAt?: string;
  readonly completedAt?: string;
  readonly cancelledAt?: string;
  readonly cancellationReason?: string;
  readonly featuredUntil?: string;

  readonly attendeeCount: number;
  readonly goingCount: number;
  readonly waitlistCount: number;
  /** What the signed-in person has answered. */
  readonly currentUserRsvp?: EventAnswer;
  readonly reminderSet: boolean;
  /** Whether the signed-in person was invited: `pending` until they answer. */
  readonly inviteStatus?: string;
}

/** By whose clocks its day is told: a whole day has the same date for everybody. Other events go by the reader's own. */
export const dayZone = ({
  isAllDay,
  scheduleTimezone: timeZone,
}: Partial<Pick<CommunityEvent, 'isAllDay' | 'scheduleTimezone'>>): { timeZone?: string } =>
  isAllDay && timeZone ? { timeZone } : {};

export const eventSelectColumns =
  'id, community_id, channel_id, title, short_description, description, starts_at, ends_at, event_type, category, created_by, cancelled_at, cancellation_reason, created_at, updated_at, status, visibility, cover_image, timezone, location_type, location_data, metadata, published_at, completed_at, live_at, featured_until, capacity, approval_required, attendee_visibility, chat_enabled, language, age_limit, rules, tags, is_all_day, recurrence_rule, external_meeting_url, livekit_room_name';

export interface CommunityEventRow {
  id: string;
  community_id: string | null;
  channel_id: string | null;
  title: string;
  short_description: string | null;
  description: string;
  starts_at: string;
  ends_at: string | null;
  event_type: string;
  category: string | null;
  created_by: string;
  cancelled_at: string | null;
  cancellation_reason: string | null;
  created_at: string;
  updated_at: string;
  status: string | null;
  visibility: string | null;
  cover_image: string | null;
  timezone: string;
  location_type: string;
  location_data: unknown;
  metadata: unknown;
  published_at: string | null;
  completed_at: string | null;
  live_at: string | null;
  featured_until: string | null;
  capacity: number | null;
  approval_required: boolean | null;
  attendee_visibility: string | null;
  chat_enabled: boolean | null;
  language: string | null;
  age_limit: number | null;
  rules: string | null;
  tags: string[] | null;
  is_all_day: boolean | null;
  recurrence_rule: string | null;
  external_meeting_url: string | null;
  livekit_room_name: string | null;
}

/** What no event says of itself: how many come, and what the signed-in person has to do with it. */
type EventExtras = Pick<
  CommunityEvent,
  'storedCover' | 'attendeeCount' | 'goingCount' | 'waitlistCount' | 'currentUserRsvp' | 'reminderSet' | 'inviteStatus'
>;

const noExtras: EventExtras = { attendeeCount: 0, goingCount: 0, waitlistCount: 0, reminderSet: false };

export const mapCommunityEventRow = (row: CommunityEventRow, extras = noExtras): CommunityEvent => ({
  id: row.id,
  communityId: row.community_id ?? '',
  title: row.title,
  description: row.description,
  startsAt: row.starts_at,
  isAllDay: row.is_all_day ?? false,
  scheduleTimezone: findTimeZone(row.timezone),
  type: oneOf(EVENT_TYPES, row.event_type, 'general'),
  category: row.category ?? 'general',
  tags: row.tags ?? [],
  status: oneOf(statuses, row.status, 'published'),
  visibility: oneOf(eventVisibilities, row.visibility, 'community_only'),
  attendeeVisibility: row.attendee_visibility ?? 'attendees',
  locationType: row.location_type,
  locationData: readLocation(row.location_data),
  capacity: row.capacity,
  approvalRequired: row.approval_required ?? false,
  chatEnabled: row.chat_enabled ?? true,
  ageLimit: row.age_limit,
  metadata: isRecord(row.metadata) ? row.metadata : {},
  createdBy: row.created_by,
  createdAt: row.created_at,
  updatedAt: row.updated_at,
  ...known({
    channelId: row.channel_id,
    shortDescription: row.short_description,
    endsAt: row.ends_at,
    recurrenceRule: row.recurrence_rule,
    coverImage: row.cover_image,
    externalMeetingUrl: row.external_meeting_url,
    livekitRoomName: row.livekit_room_name,
    language: row.language,
    rules: row.rules,
    publishedAt: row.published_at,
    liveAt: row.live_at,
    completedAt: row.completed_at,
    cancelledAt: row.cancelled_at,
    cancellationReason: row.cancellation_reason,
    featuredUntil: row.featured_until,
  }),
  ...extras,
});

/** Whoever plans an event can write anything there, and the venue is shown as a text. */
function readLocation(stored: unknown): CommunityEvent['locationData'] {
  if (!isRecord(stored)) return {};
  const { venueName, ...others } = stored;
  return typeof venueName === 'string' ? stored : others;
}

function oneOf<Word extends string>(words: readonly Word[], stored: string | null, fallback: Word): Word {
  return words.find(word => word === stored) ?? fallback;
}

/** Without the fields that nobody has filled in. */
function known<Name extends string>(fields: Record<Name, string | null>): Partial<Record<Name, string>> {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value)) as Partial<Record<Name, string>>;
}
