import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { community_event_rsvps, community_events } from '../../../local/backend/modules/communities/events.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { createCommunityEventsAdapter } from './communityEventsAdapter.ts';

const world = openSmallWorld();

const writer = {
  createEvent: vi.fn(async () => ({ ok: false }) as const),
  cancelEvent: vi.fn(async () => null),
  setRsvp: vi.fn(async () => ({ status: 'going' })),
};
const open = (name: keyof typeof smallPeople) => createCommunityEventsAdapter(sampleBackend(world[name]), writer);

const hour = 3_600_000;
const plan = (title: string, start: number, changes = {}) =>
  world.db(community_events).insert({
    community_id: small.community,
    title,
    starts_at: new Date(start).toISOString(),
    created_by: smallPeople.ada.id,
    ...changes,
  });

test('years of past events do not push out the coming ones', async () => {
  world.db.transaction(() => {
    for (let past = 1_100; past > 0; past--) plan(`Walk ${past}`, Date.now() - past * hour);
  });
  const next = plan('Next walk', Date.now() + hour);
  plan('Called off', Date.now() + hour, { cancelled_at: new Date().toISOString() });
  world.db(community_event_rsvps).insert({ event_id: next.id, user_id: smallPeople.ben.id, status: 'going' });
  const events = await open('ben').listEvents(small.community);
  expect(events.slice(-2).map(event => [event.title, event.currentUserRsvp])).toEqual([
    ['Walk 1', undefined],
    ['Next walk', 'going'],
  ]);
});

test('a corrected title opens no private event and loses nothing else', async () => {
  const event = plan('Surprise', Date.now(), {
    visibility: 'private',
    event_type: 'tournament',
    cover_image: 'cake.png',
    metadata: { cake: true },
  });
  const draft = { title: ' Surprise! ', description: '', startsAt: event.starts_at, type: 'community_event' } as const;
  expect(await open('ada').updateEvent(event.id, draft)).toMatchObject({ title: 'Surprise!', visibility: 'private' });
  expect(world.db(community_events).get(event.id)).toEqual({
    ...event,
    title: 'Surprise!',
    updated_at: expect.any(String),
  });
});

test.each([
  ['a title that is empty', { title: ' ' }],
  ['a title that is too long', { title: 'x'.repeat(121) }],
  ['a start that is none', { startsAt: 'soon' }],
  ['an end at its start', { endsAt: '2026-01-01T10:00:00Z' }],
])('an event with %s is not handed on', async (_, changes) => {
  const draft = {
    title: 'Walk',
    description: '',
    startsAt: '2026-01-01T10:00:00Z',
    type: 'social',
    ...changes,
  } as const;
  expect(await open('ada').createEvent(draft)).toBeNull();
  expect(writer.createEvent).not.toHaveBeenCalled();
});

test('people answer only for themselves', async () => {
  const { setRsvp } = open('ben');
  expect(await setRsvp('walk', smallPeople.ada.id, 'going')).toBe(false);
  expect(await setRsvp('walk', smallPeople.ben.id, 'going')).toBe(true);
  expect(writer.setRsvp).toHaveBeenCalledOnce();
});
