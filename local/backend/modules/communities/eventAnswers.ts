import type { Database } from '../../core/database.ts';
import { every, rpc } from '../../core/module.ts';
import { bool, currentTime, fail, list, oneOf, uuid } from '../../core/schema.ts';
import { noteAnswered } from '../notifications/notifications.ts';
import { isMember } from './communities.ts';
import { tellOfEvent } from './eventNotices.ts';
import {
  answers,
  canSeeEvent,
  community_event_rsvps,
  community_events,
  type Event,
  event_invitations,
  requireOwnEvent,
  requireVisibleEvent,
} from './events.ts';

const goingTo = (db: Database, event_id: string) => db(community_event_rsvps).where({ event_id, status: 'going' });

const waitingFor = (db: Database, event_id: string) =>
  db(community_event_rsvps)
    .where({ event_id, status: 'waitlisted' })
    .sort((one, other) => one.waitlist_position! - other.waitlist_position!);

/** A free place goes to whoever has waited longest, and the others move up. */
export function fillFreePlaces(db: Database, event: Event): void {
  const free = event.capacity === null ? Infinity : event.capacity - goingTo(db, event.id).length;
  for (const [index, { user_id, waitlist_position }] of waitingFor(db, event.id).entries()) {
    const answer = { event_id: event.id, user_id };
    if (index < free) {
      db(community_event_rsvps).update(answer, { status: 'going', waitlist_position: null });
      tellOfEvent(db, 'admitted', event, user_id);
    } else if (waitlist_position !== index - free + 1) {
      db(community_event_rsvps).update(answer, { waitlist_position: index - free + 1 });
    }
  }
  // Others read only their own answers: the event's own change tells them that its numbers are others.
  db(community_events).update({ id: event.id }, { updated_at: currentTime() });
}

const isAhead = ({ status }: Event) => status === 'published' || status === 'live';

/** Whoever is sent out of a community is no guest of it any more, not even where they were invited by name. */
export function sendGuestAway(
  db: Database,
  { community_id, user_id }: { community_id: string; user_id: string },
): void {
  for (const event of db(community_events).where({ community_id }).filter(isAhead)) {
    const guest = { event_id: event.id, user_id };
    db(event_invitations).delete(guest);
    if (db(community_event_rsvps).delete(guest).length) fillFreePlaces(db, event);
  }
}

/** Whoever has left a community, and can't see its events any more, keeps no place from those who wait. */
export function giveUpPlaces(db: Database): void {
  for (const event of db(community_events).where(isAhead)) {
    const { id, community_id } = event;
    const hasLeft = (user: string) => community_id !== null && !isMember(db, community_id, user);
    const gone = db(community_event_rsvps)
      .where({ event_id: id })
      .filter(({ user_id }) => hasLeft(user_id) && !canSeeEvent(db, event, user_id));
    for (const { event_id, user_id } of gone) db(community_event_rsvps).delete({ event_id, user_id });
    if (gone.length) fillFreePlaces(db, event);
  }
}

export const followGuests = every(5_000, ({ db }) => db.transaction(() => giveUpPlaces(db)));

function answerFor(db: Database, event: Event, user_id: string, wanted: (typeof answers)[number]) {
  const event_id = event.id;
  const last = db(community_event_rsvps).find({ event_id, user_id });
  if (wanted !== 'going' || last?.status === 'going') return wanted;
  if (last?.status === 'waitlisted' || last?.status === 'pending_approval') return last.status;
  const isWelcome = event.created_by === user_id || db(event_invitations).has({ event_id, user_id });
  if (event.approval_required && !isWelcome) return 'pending_approval';
  return event.capacity !== null && goingTo(db, event_id).length >= event.capacity ? 'waitlisted' : 'going';
}

export const set_community_event_rsvp = rpc(
  { target_event_id: uuid, next_status: oneOf(...answers) },
  ({ db, me: user_id }, { target_event_id: event_id, next_status }) => {
    const event = requireVisibleEvent(db, event_id, user_id);
    if (event.cancelled_at) fail('EVENT_CANCELLED');
    if (event.status === 'completed') fail('EVENT_OVER');
    const status = answerFor(db, event, user_id, next_status);
    const isWaiting = status === 'waitlisted';
    const last = db(community_event_rsvps).find({ event_id, user_id });
    const position = isWaiting ? (last?.waitlist_position ?? waitingFor(db, event_id).length + 1) : null;
    db(community_event_rsvps).upsert({
      event_id,
      user_id,
      status,
      waitlist_position: position,
      updated_at: currentTime(),
    });
    noteAnswered(db, { notification_type: 'event_invited', resource_id: event_id, recipient_id: user_id });
    if (status === 'pending_approval' && last?.status !== status)
      tellOfEvent(db, 'requested', event, event.created_by, user_id);
    fillFreePlaces(db, event);
    return { status, waitlistPosition: position };
  },
);

export function countsOf(db: Database, event_id: string) {
  const going_count = goingTo(db, event_id).length;
  return { event_id, attendee_count: going_count, going_count, waitlist_count: waitingFor(db, event_id).length };
}

export const event_attendee_counts = rpc({ target_event_ids: list(uuid) }, ({ db, uid }, { target_event_ids }) =>
  target_event_ids
    .filter(id => canSeeEvent(db, db(community_events).get(id), uid))
    .map(event_id => countsOf(db, event_id)),
);

/** Who waits for a place or for a word of the organiser. */
export const list_event_participation_requests = rpc({ target_event_id: uuid }, ({ db, me }, args) => {
  const { id: event_id } = requireOwnEvent(db, args.target_event_id, me);
  return [
    ...db(community_event_rsvps).where({ event_id, status: 'pending_approval' }),
    ...waitingFor(db, event_id),
  ].map(({ user_id, status }) => ({ user_id, status }));
});

/** Organisers may let in more people than there are places. */
export const review_event_participation = rpc(
  { target_event_id: uuid, target_user_id: uuid, approve: bool },
  ({ db, me }, { target_event_id, target_user_id: user_id, approve }) => {
    const event = requireOwnEvent(db, target_event_id, me);
    const [reviewed] = db(community_event_rsvps).update(
      answer =>
        answer.event_id === event.id &&
        answer.user_id === user_id &&
        ['waitlisted', 'pending_approval'].includes(answer.status),
      { status: approve ? 'going' : 'declined', waitlist_position: null, updated_at: currentTime() },
    );
    if (!reviewed) fail('EVENT_REQUEST_GONE');
    noteAnswered(db, { notification_type: 'event_requested', resource_id: event.id, actor_id: user_id });
    if (approve) tellOfEvent(db, 'admitted', event, user_id);
    fillFreePlaces(db, event);
  },
);
