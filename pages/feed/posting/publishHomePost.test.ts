import { expect, test, vi } from 'vitest';
import * as sending from '#chat/sending/sendMessage.ts';
import { createShell } from '#shell/start/createShell.ts';
import { publishHomePost } from './publishHomePost.ts';

test('whoever posts a film over a slow connection isn’t kept until it has arrived', async () => {
  vi.useFakeTimers();
  const shell = createShell({ userId: 'ada', features: [], report: vi.fn() });
  const place = { communityId: 'sky', channelId: 'stars' };
  const stored = new Promise<never>(() => {});
  vi.spyOn(sending, 'sendMessage').mockReturnValue({ place: { ...place, id: 'm' }, stored });
  const outcome = publishHomePost(shell, place, { body: 'The eclipse' });
  await vi.advanceTimersByTimeAsync(5_000);
  expect(await outcome).toBe('sending');
});
