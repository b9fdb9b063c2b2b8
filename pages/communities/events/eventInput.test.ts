import { expect, test } from 'vitest';
import { cleanEvent, sanitizeEventText, validateEventInput } from './eventInput.ts';

const now = Date.parse('2030-01-01T12:00:00Z');
const plan = { title: 'Walk', startsAt: '2030-01-01T13:00:00Z' };

test.each([
  ['Kids < 6 pay nothing, those > 12 pay full', 'Kids ‹ 6 pay nothing, those > 12 pay full'],
  ['<b>Free</b> <3', 'Free ‹3'],
])('of "%s" only markup goes', (written, kept) => {
  expect(sanitizeEventText(written, 100)).toBe(kept);
});

test.each<[string, object, string[]]>([
  ['a start of four minutes ago', { startsAt: '2030-01-01T11:56:00Z' }, []],
  ['a start of six minutes ago', { startsAt: '2030-01-01T11:54:00Z' }, ['EVENT_START_PAST']],
  ['no start, whatever its end', { startsAt: 'soon', endsAt: '2020-01-01T00:00:00Z' }, ['EVENT_START_REQUIRED']],
  ['an end at its start', { endsAt: plan.startsAt }, ['EVENT_END_BEFORE_START']],
  ['an end that is none', { endsAt: 'late' }, ['EVENT_END_INVALID']],
  ['a title of nothing but markup', { title: ' <b> </b> ' }, ['EVENT_TITLE_REQUIRED']],
  ['room for nobody', { capacity: 0 }, ['EVENT_CAPACITY_INVALID']],
  ['room for two and a half', { capacity: 2.5 }, ['EVENT_CAPACITY_INVALID']],
  ['an address of another kind', { externalMeetingUrl: 'javascript:alert(1)' }, ['EVENT_MEETING_URL_INVALID']],
  ['a place without a name', { locationType: 'physical', locationData: { venueName: ' ' } }, ['EVENT_VENUE_REQUIRED']],
  ['people of 18', { ageLimit: 18 }, []],
  ['people of 19', { ageLimit: 19 }, ['EVENT_AGE_LIMIT_INVALID']],
])('an event with %s', (_, changes, issues) => {
  expect([...validateEventInput(cleanEvent({ ...plan, ...changes }), now).values()]).toEqual(issues);
});
