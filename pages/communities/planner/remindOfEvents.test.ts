import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { serverClock } from '#core/backend/serverClock.ts';
import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { createStore } from '#core/state/store.ts';
import { nativeNotificationService } from '#notifications/toasts/nativeNotificationService.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import type { CommunityEvent } from '../events/communityEvent.ts';
import { eventReminderService } from '../events/eventReminderService.ts';
import { eventService } from '../events/eventService.ts';
import { ownEvents } from '../events/ownEvents.ts';
import { feature as notices } from '../notices.feature.ts';
import { remindOfEvents } from './remindOfEvents.ts';

const minute = 60_000;
const showNotification = vi.fn();
const events = createStore<readonly CommunityEvent[]>([]);
const standing = { isKnown: createStore(true), hasFailed: createStore(false) };
let stop: () => void;

/** One event with a reminder, so many minutes from now. */
const plan = (minutes: number, reminderSet = true) => {
  const startsAt = new Date(Date.now() + minutes * minute).toISOString();
  events.set([{ id: 'walk', title: 'Walk', startsAt, updatedAt: '', communityId: 'c', reminderSet } as CommunityEvent]);
};
const wait = (minutes: number) => vi.advanceTimersByTimeAsync(minutes * minute);
const connect = (isOnline: boolean) =>
  vi.spyOn(networkStatusService, 'getSnapshot').mockReturnValue({
    ...networkStatusService.getSnapshot(),
    product: isOnline ? 'ONLINE' : 'OFFLINE',
  });

beforeEach(() => {
  events.set([]);
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  // Tests of other files have heard of other backends.
  serverClock.follow()(new Date().toISOString());
  vi.spyOn(featureFlagService, 'isEnabled').mockReturnValue(true);
  const provides = [
    provide(ownEvents, { ...events, ...standing, takeOver() {}, noteReminder() {}, start: () => () => {} }),
    standIn(nativeNotificationService, { showNotification }),
  ];
  const shell = createShell({ userId: 'ada', features: [notices, { name: 'events', provides }], report: vi.fn() });
  stop = remindOfEvents(shell);
});
afterEach(() => {
  stop();
  vi.useRealTimers();
  vi.restoreAllMocks();
  showNotification.mockReset();
});

test('without a connection people are reminded here, at the time known last', async () => {
  connect(false);
  plan(60);
  await wait(30);
  plan(60);
  await wait(20);
  expect(showNotification).not.toHaveBeenCalled();
  await wait(26);
  expect(showNotification).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({
      title: 'Upcoming: Walk',
      body: 'Starts in 15 minutes.',
      category: 'event_reminder',
      deepLink: 'zuvan://events/walk',
    }),
  );
});

test('whoever asks when it begins soon is reminded when it begins', async () => {
  connect(false);
  plan(4, false);
  await wait(1);
  plan(3);
  await wait(2);
  expect(showNotification).not.toHaveBeenCalled();
  await wait(1);
  expect(showNotification).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ body: 'Begins now' }));
});

test('where the backend writes reminders into the inbox alone, people are reminded here, of the time that holds', async () => {
  connect(true);
  vi.spyOn(eventReminderService, 'showsCard').mockResolvedValue({ ok: true, data: false });
  plan(20);
  const [planned] = events.getSnapshot();
  const startsAt = new Date(Date.parse(planned!.startsAt) + 30 * minute).toISOString();
  const moved = { ...planned!, startsAt, updatedAt: 'later' };
  vi.spyOn(eventService, 'getEvent').mockResolvedValue({ ok: true, data: moved });
  await wait(30);
  expect(showNotification).not.toHaveBeenCalled();
  await wait(6);
  expect(showNotification).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ body: 'Starts in 15 minutes.' }));
});

test.each<[string, boolean, () => void]>([
  [
    'the backend shows a card of it',
    true,
    () => vi.spyOn(eventReminderService, 'showsCard').mockResolvedValue({ ok: true, data: true }),
  ],
  ['the event is off', false, () => events.set([])],
  ['they have signed out', false, () => stop()],
])('nobody is reminded here when %s', async (_, isOnline, change) => {
  connect(isOnline);
  plan(20);
  change();
  await wait(10);
  expect(showNotification).not.toHaveBeenCalled();
});
