/*
 * Runs one withdrawal against a service that fails twice and then agrees, and checks both the
 * number of requests and what remains afterwards.
 */
import { expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { captionWithdrawals } from './captionWithdrawals.ts';
import { liveCaptionService } from './liveCaptionService.ts';
import type { LiveCaptionStatus } from './liveCaptionStatus.ts';

test('a withdrawn consent is told until the backend has heard it, and leaves nothing behind', async () => {
  const { shell } = renderInShell(null);
  vi.useFakeTimers();
  const begun = vi.spyOn(window, 'addEventListener');
  const ended = vi.spyOn(window, 'removeEventListener');
  const request = vi
    .spyOn(liveCaptionService, 'request')
    .mockResolvedValueOnce(failure('TRANSLATION_UNAVAILABLE'))
    .mockResolvedValueOnce(failure('TRANSLATION_UNAVAILABLE'))
    .mockResolvedValue({ ok: true, data: {} as LiveCaptionStatus });
  // Not awaited yet: the promise settles only after the pauses between attempts, and those need
  // the fake clock to be moved first.
  const told = shell.use(captionWithdrawals).withdraw('stream', 'en');
  await vi.advanceTimersByTimeAsync(10_000);
  await told;
  expect(request).toHaveBeenCalledTimes(3);
  expect(shell.use(captionWithdrawals).getSnapshot().size).toBe(0);
  // Compares how often an 'online' listener was added and removed; a pause that left its listener
  // behind would make the counts differ.
  const listeners = (calls: readonly (readonly unknown[])[]) => calls.filter(([event]) => event === 'online').length;
  expect(listeners(begun.mock.calls)).toBe(listeners(ended.mock.calls));
  vi.useRealTimers();
});
