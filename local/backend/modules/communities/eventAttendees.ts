import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { int, list, uuid } from '../../core/schema.ts';
import { areApart } from '../people/relations.ts';
import { isMember } from './communities.ts';
import { canSeeEvent, community_event_rsvps, community_events, type Event, managesEvent } from './events.ts';

/** Members see each other. An event of no community is among those who go, and outsiders never learn names. */
function seesWhoComes(db: Database, event: Event, user_id: string): boolean {
  const { id: event_id, community_id, attendee_visibility } = event;
  if (!canSeeEvent(db, event, user_id)) return false;
  if (managesEvent(db, event, user_id)) return true;
  // Any other word was chosen to show fewer people.
  if (attendee_visibility !== 'attendees') return false;
  if (community_id) return isMember(db, community_id, user_id);
  return db(community_event_rsvps).has({ event_id, user_id, status: 'going' });
}

/**
 * What everybody has said who may be known to the person.
 * Without it people read how many come to an event, but not who.
 */
export const list_event_answers = beyond(
  rpc({ target_event_id: uuid }, ({ db, me }, { target_event_id: event_id }) => {
    const event = db(community_events).get(event_id);
    if (!event || !seesWhoComes(db, event, me)) return [];
    return db(community_event_rsvps)
      .where({ event_id })
      .filter(({ user_id }) => !areApart(db, me, user_id))
      .map(({ user_id, status }) => ({ user_id, status }));
  }),
);

/**
 * The first to answer first. People who keep apart don't learn where the other goes.
 * Without it people read how many come to an event, but not who.
 */
export const list_event_attendees = beyond(
  rpc({ target_event_ids: list(uuid), most_each: int }, ({ db, me }, { target_event_ids, most_each }) =>
    target_event_ids.flatMap(event_id => {
      const event = db(community_events).get(event_id);
      if (!event || !seesWhoComes(db, event, me)) return [];
      return db(community_event_rsvps)
        .where({ event_id, status: 'going' })
        .filter(({ user_id }) => !areApart(db, me, user_id))
        .slice(0, most_each)
        .map(({ user_id }) => ({ event_id, user_id }));
    }),
  ),
);
