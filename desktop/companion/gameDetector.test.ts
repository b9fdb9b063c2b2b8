/*
 * Drives the detector with fake timers and a mocked process list, so the five-second looks pass at
 * once and no PowerShell runs. Each answer it gives lands in `told`, which the tests compare as a
 * whole. The platform is set to Windows before each test, as the detector looks nowhere else, and
 * put back afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createGameDetector } from './gameDetector.ts';

const { platform } = process;
const wishes = { gamingAutoDetect: true, gamingProcessNames: ['low tide'] };
const list = vi.fn<() => Promise<string>>();
const told: boolean[] = [];
let detector: ReturnType<typeof createGameDetector>;

beforeEach(() => {
  vi.useFakeTimers();
  Object.defineProperty(process, 'platform', { value: 'win32' });
  // Capitals here and none in the wishes: the match depends on normalized names.
  list.mockReset().mockResolvedValue('explorer\r\nLow Tide\r\n');
  told.length = 0;
  detector = createGameDetector(isRunning => told.push(isRunning), list);
});

afterEach(() => {
  detector.stop();
  Object.defineProperty(process, 'platform', { value: platform });
  vi.useRealTimers();
});

test('tells of a chosen game at once and every five seconds, and nothing while the machine is too busy to answer', async () => {
  detector.follow(wishes);
  // Fires no interval, but lets the promise of the first look settle.
  await vi.advanceTimersByTimeAsync(0);
  expect(told).toEqual([true]);
  list.mockRejectedValueOnce(new Error('It took too long.'));
  await vi.advanceTimersByTimeAsync(5000);
  expect(told).toEqual([true]);
  list.mockResolvedValue('explorer');
  await vi.advanceTimersByTimeAsync(5000);
  expect(told).toEqual([true, false]);
});

test('whoever switches it off hears no more of a game, not even of what was asked before', async () => {
  detector.follow(wishes);
  detector.follow({ ...wishes, gamingAutoDetect: false });
  await vi.advanceTimersByTimeAsync(20_000);
  // The first look is still waiting when the second call empties the list, so its answer is
  // dropped. This `false` comes from `follow` itself.
  expect(told).toEqual([false]);
  expect(list).toHaveBeenCalledOnce();
});

test.each([
  ['without a name', 'win32', { ...wishes, gamingProcessNames: [] }],
  ['without consent', 'win32', { ...wishes, gamingAutoDetect: false }],
  ['on other systems', 'linux', wishes],
])('nobody looks %s', (_, system, given) => {
  Object.defineProperty(process, 'platform', { value: system });
  detector.follow(given);
  expect(list).not.toHaveBeenCalled();
});
