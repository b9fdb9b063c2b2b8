import { inspectPublicSlug, normalizePublicSlug } from '../../../../pages/core/identifiers/publicIdentifier.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { table, text, uuid } from '../../core/schema.ts';
import { communities } from './communities.ts';
import { canSeeEvent, community_events, type Event } from './events.ts';

/** An event's address lies inside that of its community. */
export const event_addresses = table(
  {
    event_id: uuid.pk.refs('community_events', 'cascade'),
    community_id: uuid.refs('communities', 'cascade'),
    slug: text,
  },
  { unique: [['community_id', 'slug']] },
);

/** From its title, unless somebody has another wish; a number follows where that is taken. */
export function giveEventAddress(
  db: Database,
  { id: event_id, community_id, title }: Event,
  wish?: string | null,
): void {
  if (!community_id) return;
  const wanted = normalizePublicSlug(wish ?? title).slice(0, 40);
  const base = inspectPublicSlug(wanted, 'EVENT_SLUG').valid ? wanted : `event-${event_id.slice(0, 8)}`;
  let slug = base;
  for (let number = 2; db(event_addresses).has({ community_id, slug }); number++) slug = `${base}-${number}`;
  db(event_addresses).insert({ event_id, community_id, slug });
}

export function findEventBySlug(db: Database, community_id: string, slug: string, reader: string): Event | undefined {
  const address = db(event_addresses).find({ community_id, slug });
  const event = address && db(community_events).get(address.event_id);
  return canSeeEvent(db, event, reader) ? event : undefined;
}

export const get_event_public_address_v1 = rpc({ target_event_id: uuid }, ({ db, me }, { target_event_id }) => {
  const address = db(event_addresses).get(target_event_id);
  const community = address && db(communities).get(address.community_id);
  const event = db(community_events).get(target_event_id);
  if (!community?.slug || !event || !canSeeEvent(db, event, me)) return { ok: false, code: 'NOT_FOUND' };
  return {
    ok: true,
    eventId: event.id,
    communityId: community.id,
    slug: address?.slug,
    communitySlug: community.slug,
    communityName: community.name,
    title: event.title,
    startsAt: event.starts_at,
  };
});
