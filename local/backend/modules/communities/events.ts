import { rpc } from '../../core/module.ts';
import { currentTime, fail, id, json, list, now, oneOf, table, text, time, uuid } from '../../core/schema.ts';
import { communities, isMember, may } from './communities.ts';

const visibility = oneOf('public', 'private', 'community_only');

export const community_events = table(
  {
    id,
    community_id: uuid.refs('communities', 'cascade'),
    channel_id: uuid.null.refs('channels', 'set null'),
    title: text,
    description: text.default(''),
    starts_at: time,
    ends_at: time.null,
    event_type: text.default('community_event'),
    created_by: uuid.refs('profiles', 'cascade'),
    status: oneOf('draft', 'published', 'live', 'completed', 'cancelled').default('published'),
    visibility: visibility.default('community_only'),
    cover_image: text.null,
    timezone: text.default('UTC'),
    location_type: text.default('community'),
    location_data: json<Record<string, unknown>>().default(() => ({})),
    metadata: json<Record<string, unknown>>().default(() => ({})),
    published_at: time.null,
    completed_at: time.null,
    cancelled_at: time.null,
    created_at: now,
    updated_at: now,
  },
  {
    read: (event, who, db) => {
      if (event.created_by === who.uid) return true;
      if (event.status === 'draft' || event.visibility === 'private') return false;
      const isOpen = event.visibility === 'public' && db(communities).get(event.community_id)?.visibility === 'public';
      return isOpen || isMember(db, event.community_id, who.uid);
    },
  },
);

/** Who comes; everybody reads only their own answers. */
export const community_event_rsvps = table(
  {
    event_id: uuid.pk.refs('community_events', 'cascade'),
    user_id: uuid.pk.refs('profiles', 'cascade'),
    status: oneOf('going', 'interested', 'maybe', 'not_going'),
    updated_at: now,
  },
  { read: (answer, who) => answer.user_id === who.uid },
);

export const set_community_event_rsvp = rpc(
  { target_event_id: uuid, next_status: oneOf('going', 'interested', 'maybe', 'not_going') },
  ({ db, me: user_id }, { target_event_id: event_id, next_status: status }) => {
    const event = db(community_events).get(event_id);
    const isOpen = event?.visibility === 'public' || (event && isMember(db, event.community_id, user_id));
    if (!isOpen || event.cancelled_at) fail('EVENT_NOT_FOUND');
    db(community_event_rsvps).upsert({ event_id, user_id, status, updated_at: currentTime() });
    return { status, waitlistPosition: null };
  },
);

export const event_attendee_counts = rpc({ target_event_ids: list(uuid) }, ({ db }, { target_event_ids }) =>
  target_event_ids.map(event_id => {
    const going_count = db(community_event_rsvps).where({ event_id, status: 'going' }).length;
    return { event_id, attendee_count: going_count, going_count, waitlist_count: 0 };
  }),
);

interface EventChanges {
  channelId: string | null;
  title: string;
  description: string;
  startsAt: string;
  endsAt: string | null;
  eventType: string;
  visibility: ReturnType<typeof visibility.parse>;
  coverImage: string | null;
  timezone: string;
  locationType: string;
  locationData: Record<string, unknown>;
  metadata: Record<string, unknown>;
}

/** What the payload leaves out stays as it is. */
export const update_zuvan_event = rpc(
  { target_event_id: uuid, payload: json<Partial<EventChanges>>() },
  ({ db, me }, { target_event_id: id, payload: next }) => {
    const event = db(community_events).get(id) ?? fail('EVENT_NOT_FOUND');
    if (event.created_by !== me && !may(db, me, 'manageCommunity', event)) fail('PERMISSION_DENIED', '42501');
    const [saved] = db(community_events).update(
      { id },
      {
        title: next.title ?? event.title,
        description: next.description ?? event.description,
        starts_at: next.startsAt ?? event.starts_at,
        ends_at: next.endsAt === undefined ? event.ends_at : next.endsAt,
        channel_id: next.channelId === undefined ? event.channel_id : next.channelId,
        cover_image: next.coverImage === undefined ? event.cover_image : next.coverImage,
        event_type: next.eventType ?? event.event_type,
        visibility: next.visibility ?? event.visibility,
        timezone: next.timezone ?? event.timezone,
        location_type: next.locationType ?? event.location_type,
        location_data: next.locationData ?? event.location_data,
        metadata: next.metadata ?? event.metadata,
        updated_at: currentTime(),
      },
    );
    return saved;
  },
);
