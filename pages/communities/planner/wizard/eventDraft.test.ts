import { afterEach, expect, test, vi } from 'vitest';
import type { EventVisibility } from '../../events/communityEvent.ts';
import { sampleCommunity } from '../../rules/sampleCommunity.ts';
import { emptyEventDraft, moveToPlace, moveToZone, placeDraft, takeWholeDays, toEventInput } from './eventDraft.ts';

afterEach(() => void vi.unstubAllEnvs());

const berlin = { ...emptyEventDraft(), timeZone: 'Europe/Berlin', start: new Date('2030-07-01T16:00:00Z'), end: null };

test('what is planned for London at six begins at six in London', () => {
  const london = moveToZone(berlin, 'Europe/London');
  expect(toEventInput(london, 'draft')).toMatchObject({ startsAt: '2030-07-01T17:00:00.000Z', endsAt: null });
});

test.each([
  ['Europe/Berlin', '16:10', '17:00'],
  ['Europe/Berlin', '16:40', '18:00'],
  ['Asia/Kolkata', '16:10', '17:00'],
])('in %s an event that somebody begins to plan at %s starts at %s', (timeZone, now, start) => {
  vi.stubEnv('TZ', timeZone);
  expect(emptyEventDraft(Date.parse(`2030-07-01T${now}`)).start).toEqual(new Date(`2030-07-01T${start}`));
});

test('a whole day is one where it takes place', () => {
  const input = toEventInput({ ...berlin, isAllDay: true }, 'published');
  expect([input.startsAt, input.endsAt]).toEqual(['2030-06-30T22:00:00.000Z', '2030-07-01T22:00:00.000Z']);
});

test('an hour that ends at midnight becomes one whole day', () => {
  const late = { ...berlin, start: new Date('2030-07-01T21:00Z'), end: new Date('2030-07-01T22:00Z') };
  const { startsAt, endsAt } = toEventInput({ ...late, ...takeWholeDays(late) }, 'published');
  expect([startsAt, endsAt]).toEqual(['2030-06-30T22:00:00.000Z', '2030-07-01T22:00:00.000Z']);
});

test('whoever is in one community, or comes from one, plans for it and for nobody else', () => {
  const club = sampleCommunity({ discoveryListed: false });
  expect(placeDraft(berlin, [club])).toMatchObject({ communityId: club.id, visibility: 'community_only' });
  const both = [sampleCommunity({ id: 'sea' }), club];
  expect(placeDraft(berlin, both, club.id)).toMatchObject({ communityId: club.id, visibility: 'community_only' });
  expect(placeDraft(berlin, both)).toMatchObject({ communityId: '' });
});

test.each<[EventVisibility, 'closed' | 'unread' | 'open' | 'none', EventVisibility]>([
  ['public', 'closed', 'community_only'],
  ['public', 'unread', 'community_only'],
  ['public', 'open', 'public'],
  ['secret', 'closed', 'secret'],
  ['community_only', 'none', 'private'],
])('what is %s never reaches more people when it moves: %s', (visibility, place, next) => {
  const access = { discoveryListed: place !== 'closed', publicReadEnabled: place !== 'unread' };
  const community = place === 'none' ? undefined : sampleCommunity(access);
  expect({ visibility, ...moveToPlace({ visibility }, community) }.visibility).toBe(next);
});
