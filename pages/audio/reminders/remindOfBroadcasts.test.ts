import { expect, test, vi } from 'vitest';
import { done } from '#core/values/serviceResult.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { radioReminderStore } from './radioReminderStore.ts';
import { remindOfBroadcasts } from './remindOfBroadcasts.ts';

test('people are also reminded here of what they have chosen on another device since the start', async () => {
  vi.useFakeTimers();
  const refresh = vi.fn().mockResolvedValue(done);
  const provides = [standIn(radioReminderStore, { refresh, isKnown: () => true, getSnapshot: () => [] })];
  const shell = createShell({ userId: 'ada', features: [{ name: 'radio', provides }], report: vi.fn() });
  const stop = remindOfBroadcasts(shell);
  await vi.advanceTimersByTimeAsync(300_000);
  expect(refresh).toHaveBeenCalledTimes(2);
  stop();
  vi.useRealTimers();
});
