import { expect, test, vi } from 'vitest';
import type { CommunityEvent } from './communityEvent.ts';
import { listLaterDates, repeatRules } from './eventRepeat.ts';

test.each(Object.values(repeatRules))('a date that was moved by thousands of years holds nobody up: %s', rule => {
  const written = vi.spyOn(Intl.DateTimeFormat.prototype, 'formatToParts');
  const event = {
    startsAt: '9000-01-01T18:00:00Z',
    scheduleTimezone: 'Europe/Berlin',
    recurrenceRule: rule,
    metadata: { usual: { starts_at: '2030-01-01T18:00:00Z' } },
  } as Partial<CommunityEvent> as CommunityEvent;
  expect(listLaterDates(event)[0]?.toISOString()).toMatch(/^9000-0[12]-..T18:00/);
  expect(written.mock.calls.length).toBeLessThan(10_000);
});
