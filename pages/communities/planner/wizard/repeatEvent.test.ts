import { expect, test } from 'vitest';
import { type CommunityEventRow, mapCommunityEventRow } from '../../events/communityEvent.ts';
import { toEventInput } from './eventDraft.ts';
import { repeatEvent } from './repeatEvent.ts';

const run = {
  id: 'run',
  title: 'Evening run',
  description: 'Five kilometres',
  timezone: 'Europe/Berlin',
  tags: ['run'],
  community_id: 'club',
  location_type: 'physical',
  location_data: { venueName: 'The park' },
  capacity: 12,
};
const repeat = (starts_at: string, ends_at: string, now: string, is_all_day = false) => {
  const event = mapCommunityEventRow({ ...run, starts_at, ends_at, is_all_day } as unknown as CommunityEventRow);
  return toEventInput(repeatEvent(event, Date.parse(now)), 'published');
};

test.each([
  ['a week later', '2030-05-07T17:00Z', '2030-05-07T18:00Z', '2030-05-01T00:00Z', '2030-05-14T17', '2030-05-14T18'],
  ['over summer time', '2030-03-26T18:00Z', '2030-03-26T19:00Z', '2030-03-27T00:00Z', '2030-04-02T17', '2030-04-02T18'],
  ['next time', '2030-05-07T17:00Z', '2030-05-07T18:00Z', '2030-06-04T17:00Z', '2030-06-11T17', '2030-06-11T18'],
])('what people do every week is planned at the same hour of their clocks: %s', (_, start, end, now, ...next) => {
  const input = repeat(start, end, now);
  expect([input.startsAt, input.endsAt]).toEqual(next.map(hour => `${hour}:00:00.000Z`));
  expect(input).toMatchObject({
    title: 'Evening run',
    description: 'Five kilometres',
    communityId: 'club',
    capacity: 12,
    tags: ['run'],
    locationData: { venueName: 'The park' },
  });
});

test('a whole day stays one', () => {
  const input = repeat('2030-05-06T22:00Z', '2030-05-07T22:00Z', '2030-05-01T00:00Z', true);
  expect([input.startsAt, input.endsAt]).toEqual(['2030-05-13T22:00:00.000Z', '2030-05-14T22:00:00.000Z']);
});
