import { afterEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { visibleEvents } from '#shell/navigation/badgeFacts.ts';
import { createShell } from '#shell/start/createShell.ts';
import { countUpcomingEvents, eventUnanswered } from './eventUpcoming.ts';

afterEach(() => void vi.useRealTimers());

const now = Date.parse('2030-01-01T12:00:00Z');
const later = (milliseconds: number) => new Date(now + milliseconds).toISOString();
const week = 7 * 24 * 3_600_000;

test('events of the next seven days count, unless they are off or the person stays away', () => {
  const events = [
    { id: 'now', startsAt: later(0) },
    { id: 'now', startsAt: later(0) },
    { id: 'last', startsAt: later(week) },
    { id: 'past', startsAt: later(-1) },
    { id: 'far', startsAt: later(week + 1) },
    { id: 'unknown', startsAt: 'soon' },
    { id: 'off', startsAt: later(1), cancelledAt: later(-1) },
    { id: 'without', startsAt: later(1), currentUserRsvp: 'not_going' },
  ];
  expect(countUpcomingEvents(events, now)).toBe(2);
});

test('nobody is called to what they plan themselves or have answered, nor to what is over', () => {
  vi.useFakeTimers();
  const startsAt = new Date(Date.now() + 60_000).toISOString();
  const events = createStore([
    { id: 'own', startsAt, createdBy: 'ben' },
    { id: 'answered', startsAt, createdBy: 'ada', currentUserRsvp: 'going' },
    { id: 'new', startsAt, createdBy: 'ada' },
  ]);
  const features = [{ name: 'events', provides: [provide(visibleEvents, events)] }];
  const shell = createShell({ userId: 'ben', features, report: vi.fn() });
  const unanswered = shell.use(eventUnanswered);
  expect(unanswered.getSnapshot()).toBe(1);
  const tell = vi.fn();
  const leave = unanswered.subscribe(tell);
  vi.advanceTimersByTime(120_000);
  expect(tell).toHaveBeenLastCalledWith(0);
  leave();
});
