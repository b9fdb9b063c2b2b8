import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { notifications, notify } from '../notifications/notifications.ts';
import { communities } from './communities.ts';
import { canSeeEvent, community_event_rsvps, type Event, event_invitations } from './events.ts';

/** The application has its own words for these; they stand here for mails and older windows. */
const previews = {
  invited: 'You are invited.',
  requested: 'Somebody would like to come.',
  admitted: 'You have a place.',
  moved: 'The time has changed.',
  relocated: 'The place has changed.',
  cancelled: 'This event is cancelled.',
  reminder: 'This event begins soon.',
  begins: 'This event begins now.',
};

/** Where people meet; empty where nobody has said it. */
export const venueOf = ({ location_data }: Event): string => String(location_data.venueName ?? '').trim();

export function tellOfEvent(
  db: Database,
  what: keyof typeof previews,
  event: Event,
  recipient_id: string,
  actor_id = what === 'reminder' || what === 'begins' ? null : event.created_by,
): void {
  // They may have left the community since they answered.
  if (!canSeeEvent(db, event, recipient_id)) return;
  const community = event.community_id && db(communities).get(event.community_id);
  const link = `zuvan://events/${event.id}`;
  notify(db, {
    recipient_id,
    actor_id: actor_id === recipient_id ? null : actor_id,
    notification_type: `event_${what}`,
    category: 'event',
    title: event.title,
    preview: previews[what],
    context_kind: 'event',
    context_label: community ? community.name : '',
    community_id: event.community_id,
    deep_link: link,
    source_event_id: `event-${what}:${event.id}`,
    resource_id: event.id,
    safe_metadata: {
      content_url: link,
      ...beyond({
        event_title: event.title,
        starts_at: event.starts_at,
        venue: venueOf(event),
        time_zone: event.is_all_day ? event.timezone : null,
      }),
    },
  });
}

/** Whoever said that they come, or might, and whoever was told that they are invited and hasn't answered yet. */
export function tellParticipants(
  db: Database,
  what: 'moved' | 'relocated' | 'cancelled',
  event: Event,
  actor_id: string,
): void {
  const event_id = event.id;
  const answers = db(community_event_rsvps).where({ event_id });
  const coming = answers.filter(({ status }) => status !== 'not_going' && status !== 'declined');
  const hasAnswered = (user: string) => answers.some(({ user_id }) => user_id === user);
  // To a date that follows another people are invited without a word.
  const invited = { notification_type: 'event_invited', resource_id: event_id };
  const asked = db(event_invitations)
    .where({ event_id, status: 'pending' })
    .filter(
      ({ user_id }) => user_id && !hasAnswered(user_id) && db(notifications).has({ ...invited, recipient_id: user_id }),
    );
  for (const user_id of new Set([...coming, ...asked].map(one => one.user_id!))) {
    if (user_id !== actor_id) tellOfEvent(db, what, event, user_id, actor_id);
  }
}
