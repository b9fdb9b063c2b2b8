import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { user_blocks } from '../people/relations.ts';
import { community_event_rsvps, community_events } from './events.ts';

const world = openSmallWorld({ each: true });
const names = ['ada', 'ben', 'cem', 'dora'] as const;
type Name = (typeof names)[number];

/** Ben plans it, Ben and Cem go. Ada owns the community, Dora is a member, Cem is none. */
function plan(changes: object): string {
  const { id: event_id } = world.db(community_events).insert({
    community_id: small.community,
    title: 'Walk',
    starts_at: new Date(Date.now() + 3_600_000).toISOString(),
    created_by: smallPeople.ben.id,
    visibility: 'public',
    ...changes,
  });
  for (const name of ['ben', 'cem'] as const) {
    world.db(community_event_rsvps).insert({ event_id, user_id: smallPeople[name].id, status: 'going' });
  }
  world.db(community_event_rsvps).insert({ event_id, user_id: smallPeople.ada.id, status: 'maybe' });
  return event_id;
}
const whoComes = async (name: Name, eventId: string): Promise<string[]> => {
  const rows = await call(world[name], 'list_event_attendees', { target_event_ids: [eventId], most_each: 5 });
  return (rows as { user_id: string }[]).map(({ user_id }) => user_id);
};

test.each<[string, object, Name[]]>([
  ['of a community', {}, ['ada', 'ben', 'dora']],
  ['of nobody but those who go', { community_id: null }, ['ben', 'cem']],
  ['whose guests stay unnamed', { attendee_visibility: 'organizer' }, ['ada', 'ben']],
  ['by invitation', { visibility: 'private' }, ['ada', 'ben']],
])('who comes to an event %s is told to nobody else', async (_, changes, told) => {
  const event = plan(changes);
  const { ben, cem } = smallPeople;
  for (const name of names) {
    expect([name, await whoComes(name, event)]).toEqual([name, told.includes(name) ? [ben.id, cem.id] : []]);
    const answers = await call(world[name], 'list_event_answers', { target_event_id: event });
    expect([name, answers]).toMatchObject([name, told.includes(name) ? [{}, {}, { status: 'maybe' }] : []]);
  }
});

test('whoever was blocked doesn’t learn where the other goes', async () => {
  const event = plan({});
  world.db(user_blocks).insert({ blocker_id: smallPeople.cem.id, blocked_id: smallPeople.dora.id });
  expect(await whoComes('dora', event)).toEqual([smallPeople.ben.id]);
});
