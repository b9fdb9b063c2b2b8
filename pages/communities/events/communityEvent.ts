import { isRecord } from '#core/values/isRecord.ts';

const eventTypes = [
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
] as const;

export type CommunityEventType = (typeof eventTypes)[number];

/** Something that happens in a community at a certain time. */
export interface CommunityEvent {
  readonly id: string;
  /** Empty for an event of no community. */
  readonly communityId: string;
  readonly channelId?: string;
  readonly title: string;
  readonly description: string;
  readonly startsAt: string;
  /** Absent for an open end. */
  readonly endsAt?: string;
  readonly type: CommunityEventType;
  readonly status: 'draft' | 'published' | 'completed' | 'cancelled';
  readonly visibility: 'public' | 'private' | 'community_only';
  readonly coverImage?: string;
  readonly scheduleTimezone: string;
  readonly locationType: string;
  readonly locationData: Readonly<Record<string, unknown>>;
  readonly metadata: Readonly<Record<string, unknown>>;
  readonly createdBy: string;
  readonly createdAt: string;
  readonly updatedAt: string;
  readonly publishedAt?: string;
  readonly completedAt?: string;
  readonly cancelledAt?: string;
  /** The signed-in person's answer. */
  readonly currentUserRsvp?: string;
}

export const EVENT_SELECT_COLUMNS =
  'id, community_id, channel_id, title, description, starts_at, ends_at, event_type, created_by, cancelled_at, created_at, updated_at, status, visibility, cover_image, timezone, location_type, location_data, metadata, published_at, completed_at';

export interface CommunityEventRow {
  id: string;
  community_id: string | null;
  channel_id: string | null;
  title: string;
  description: string;
  starts_at: string;
  ends_at: string | null;
  event_type: string;
  created_by: string;
  cancelled_at: string | null;
  created_at: string;
  updated_at: string;
  status: string;
  visibility: string;
  cover_image: string | null;
  timezone: string;
  location_type: string;
  location_data: unknown;
  metadata: unknown;
  published_at: string | null;
  completed_at: string | null;
}

const oneOf = <Word extends string>(words: readonly Word[], stored: string, fallback: Word): Word =>
  words.find(word => word === stored) ?? fallback;

export const mapCommunityEventRow = (row: CommunityEventRow): CommunityEvent => ({
  id: row.id,
  communityId: row.community_id ?? '',
  ...(row.channel_id && { channelId: row.channel_id }),
  title: row.title,
  description: row.description,
  startsAt: row.starts_at,
  ...(row.ends_at && { endsAt: row.ends_at }),
  type: oneOf(eventTypes, row.event_type, 'community_event'),
  status: oneOf(['draft', 'completed', 'cancelled'], row.status, 'published'),
  visibility: oneOf(['public', 'private'], row.visibility, 'community_only'),
  ...(row.cover_image && { coverImage: row.cover_image }),
  scheduleTimezone: row.timezone,
  locationType: row.location_type,
  locationData: isRecord(row.location_data) ? row.location_data : {},
  metadata: isRecord(row.metadata) ? row.metadata : {},
  createdBy: row.created_by,
  createdAt: row.created_at,
  updatedAt: row.updated_at,
  ...(row.published_at && { publishedAt: row.published_at }),
  ...(row.completed_at && { completedAt: row.completed_at }),
  ...(row.cancelled_at && { cancelledAt: row.cancelled_at }),
});
