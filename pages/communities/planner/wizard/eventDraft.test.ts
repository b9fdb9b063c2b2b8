import { expect, test } from 'vitest';
import { emptyDraft, moveToZone, toEventInput } from './eventDraft.ts';

const berlin = { ...emptyDraft(), timeZone: 'Europe/Berlin', start: new Date('2030-07-01T16:00:00Z'), end: null };

test('what is planned for London at six begins at six in London', () => {
  const london = moveToZone(berlin, 'Europe/London');
  expect(toEventInput(london, 'draft')).toMatchObject({ startsAt: '2030-07-01T17:00:00.000Z', endsAt: null });
});

test('a whole day is one where it takes place', () => {
  const input = toEventInput({ ...berlin, isAllDay: true }, 'published');
  expect([input.startsAt, input.endsAt]).toEqual(['2030-06-30T22:00:00.000Z', '2030-07-01T22:00:00.000Z']);
});
