import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { notifications } from '../notifications/notifications.ts';
import { communities } from './communities.ts';
import { planNextDates } from './eventSeries.ts';
import { community_event_rsvps, community_events, event_invitations } from './events.ts';

const world = openSmallWorld({ each: true });

const plan = (starts_at: string, recurrence_rule: string, changes = {}) =>
  world.db(community_events).insert({
    title: 'Run',
    community_id: small.community,
    created_by: smallPeople.ben.id,
    timezone: 'Europe/Berlin',
    starts_at,
    recurrence_rule,
    ...changes,
  });
const look = (...times: string[]) => {
  for (const time of times) planNextDates(world.db, Date.parse(time));
};
const dates = () => world.db(community_events).where({ title: 'Run' });
const starts = () => dates().map(({ starts_at }) => starts_at.slice(0, 13));

test.each<[string, { rule: string; looks: string[] }, string[]]>([
  ['not before it begins', { rule: 'FREQ=WEEKLY', looks: ['2030-03-26T17:59Z'] }, ['2030-03-26T18']],
  [
    'every week at the same hour, over a change of summer time',
    { rule: 'FREQ=WEEKLY', looks: ['2030-03-26T18:00Z', '2030-03-26T18:00Z', '2030-04-02T16:59Z'] },
    ['2030-03-26T18', '2030-04-02T17'],
  ],
  [
    'every month on the 31st, or the last day there is',
    { rule: 'FREQ=MONTHLY', looks: ['2030-01-31T18:00Z', '2030-02-28T18:00Z'] },
    ['2030-01-31T18', '2030-02-28T18', '2030-03-31T17'],
  ],
  [
    'at the usual hour again after a night that left it out',
    { rule: 'FREQ=WEEKLY', looks: ['2030-03-24T01:00Z', '2030-03-31T01:00Z'] },
    ['2030-03-24T01', '2030-03-31T01', '2030-04-07T00'],
  ],
  [
    'ahead when weeks were missed',
    { rule: 'FREQ=WEEKLY;INTERVAL=2', looks: ['2030-01-30T00:00Z'] },
    ['2030-01-01T18', '2030-02-12T18'],
  ],
  ['by no rule from elsewhere', { rule: 'FREQ=DAILY;COUNT=3', looks: ['2030-01-30T00:00Z'] }, ['2030-01-01T18']],
])('the next date is planned %s', (_, { rule, looks }, expected) => {
  plan(`${expected[0]}:00Z`, rule);
  look(...looks);
  expect(starts()).toEqual(expected);
});

test('each date has its own answers, and else is like the last', async () => {
  const { ada, ben, dora } = smallPeople;
  const ends_at = '2030-01-01T20:00Z';
  const first = plan('2030-01-01T18:00Z', 'FREQ=WEEKLY', { visibility: 'private', ends_at, capacity: 5 });
  for (const user_id of [ada.id, ben.id]) {
    world.db(community_event_rsvps).insert({ event_id: first.id, user_id, status: 'going' });
  }
  world.db(event_invitations).insert({ event_id: first.id, user_id: dora.id, invited_by: ben.id, expires_at: ends_at });
  look('2030-01-01T18:00Z');
  const next = dates()[1]!;
  expect(next).toMatchObject({ ends_at: '2030-01-08T20:00:00.000000+00:00', capacity: 5, status: 'published' });
  expect(world.db(community_event_rsvps).where({ event_id: next.id })).toMatchObject([{ user_id: ben.id }]);
  expect((await world.dora.from('community_events').select('id')).data).toContainEqual({ id: next.id });
});

test('a date that is called off is followed by the next, unless all that follow are, too', async () => {
  const { id } = plan('2030-01-01T18:00Z', 'FREQ=WEEKLY');
  const cancel = { target_event_id: id, reason: 'Snow' };
  await call(world.ben, 'cancel_zuvan_event', cancel);
  look('2029-12-30T00:00Z', '2029-12-30T00:00Z');
  expect(dates().map(({ status }) => status)).toEqual(['cancelled', 'published']);
  const payload = { recurrenceRule: null, metadata: { endsSeries: 'Snow' } };
  await call(world.ben, 'update_zuvan_event', { target_event_id: id, payload });
  await call(world.ben, 'cancel_zuvan_event', cancel);
  look('2030-02-01T00:00Z');
  expect(dates().map(({ status }) => status)).toEqual(['cancelled', 'cancelled']);
});

test('another rule, or none, replaces what followed by the last one, unless somebody counts on it', async () => {
  const { id } = plan('2030-01-01T18:00Z', 'FREQ=WEEKLY');
  const change = (recurrenceRule: string | null) =>
    call(world.ben, 'update_zuvan_event', { target_event_id: id, payload: { recurrenceRule } });
  look('2030-01-01T18:00Z');
  await change('FREQ=MONTHLY');
  look('2030-01-01T18:00Z');
  expect(starts()).toEqual(['2030-01-01T18', '2030-02-01T18']);
  await call(world.dora, 'set_community_event_rsvp', { target_event_id: dates()[1]!.id, next_status: 'going' });
  await change(null);
  look('2030-03-01T00:00Z');
  expect(starts()).toEqual(['2030-01-01T18', '2030-02-01T18']);
});

test('nothing follows once its community is gone', () => {
  plan('2030-01-01T18:00Z', 'FREQ=WEEKLY');
  world.db(communities).delete({ id: small.community });
  look('2030-02-01T00:00Z');
  expect(dates()).toEqual([]);
});

test('one date may be elsewhere and at another time, and those that follow are as ever', async () => {
  const plan = { locationType: 'physical', locationData: { venueName: 'The lake' }, recurrenceRule: 'FREQ=WEEKLY' };
  const payload = {
    ...plan,
    title: 'Run',
    startsAt: '2030-01-01T18:00:00Z',
    timezone: 'Europe/Berlin',
    status: 'published',
  };
  await call(world.ben, 'create_addressed_event_v1', { payload, requested_slug: null });
  const change = (changes: object, onlyThisDate: boolean) => {
    const payload = { ...changes, metadata: { onlyThisDate } };
    return call(world.ben, 'update_zuvan_event', { target_event_id: dates()[0]!.id, payload });
  };
  const moved = { startsAt: '2029-12-31T18:00:00Z', locationData: { venueName: 'The station' } };
  await change(moved, true);
  await change({ ...moved, title: 'Run', capacity: 9 }, false);
  look('2029-12-31T18:00Z', '2029-12-31T18:00Z');
  expect(starts()).toEqual(['2029-12-31T18', '2030-01-08T18']);
  expect(dates()[1]).toMatchObject({ capacity: 9, location_data: { venueName: 'The lake' }, metadata: {} });
});

test('what is changed for all that follow while one goes on also changes the next, which is planned already', async () => {
  const place = (venueName: string) => ({ location_type: 'physical', location_data: { venueName } });
  const starts_at = new Date(Math.floor(Date.now() / 60_000 - 90) * 60_000).toISOString();
  const { id } = plan(starts_at, 'FREQ=WEEKLY', { ...place('The lake'), timezone: 'UTC' });
  planNextDates(world.db);
  const next = dates()[1]!;
  await call(world.dora, 'set_community_event_rsvp', { target_event_id: next.id, next_status: 'going' });
  const change = (hours: number, venueName: string, metadata = {}) => {
    const startsAt = new Date(Date.parse(starts_at) + hours * 3_600_000).toISOString();
    const payload = { startsAt, locationData: { venueName }, metadata };
    return call(world.ben, 'update_zuvan_event', { target_event_id: id, payload });
  };
  await change(-0.5, 'The pier', { onlyThisDate: true });
  expect(dates()[1]).toMatchObject({ starts_at: next.starts_at, location_data: { venueName: 'The lake' } });
  await change(1, 'The station');
  expect(Date.parse(dates()[1]!.starts_at) - Date.parse(next.starts_at)).toBe(3_600_000);
  expect(dates()[1]).toMatchObject({ location_data: { venueName: 'The station' } });
  const told = world.db(notifications).where({ recipient_id: smallPeople.dora.id });
  expect(told.map(({ notification_type }) => notification_type)).toEqual(['event_moved', 'event_relocated']);
});
