import { expect, test } from 'vitest';
import { createWatchTime } from './watchTime.ts';

type Step = readonly [position: number, clock: number];
const play = (from: number, to: number, clock: number): Step[] =>
  Array.from({ length: (to - from) * 4 + 1 }, (_, at) => [from + at / 4, clock + at / 4]);

test.each([
  ['a long clip after five seconds', 60, play(0, 5, 100), true],
  ['a long clip just before', 60, play(0, 4.75, 100), false],
  ['a short clip after half of it', 6, play(0, 3, 100), true],
  ['a clip that somebody jumps through', 60, [...play(0, 2, 100), ...play(32, 34, 102.2)], false],
  [
    'a clip at double speed, by the time it took',
    60,
    Array.from({ length: 20 }, (_, at) => [at / 2, at / 4] as const),
    false,
  ],
])('%s', (_, length, steps, isMeaningful) => {
  const time = createWatchTime(length);
  for (const [position, clock] of steps) time.follow(position, clock);
  expect(time.isMeaningful()).toBe(isMeaningful);
});
