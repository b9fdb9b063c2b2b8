/*
 * Checks when an ad may be skipped and which seconds are counted down. The table gives its times
 * as offsets from the start of the break.
 */
import { expect, test } from 'vitest';
import { computeInStreamSkip } from './inStreamSkip.ts';

test.each([
  ['the backend can’t shorten the wait', 2_000, 4_999, { enabled: false, secondsRemaining: 1 }],
  ['nor does it have to name one', undefined, 5_000, { enabled: true, secondsRemaining: 0 }],
  ['it can make it longer', 8_000, 5_000, { enabled: false, secondsRemaining: 3 }],
  ['a wait of 4.2 seconds reads 5', 5_000, 800, { enabled: false, secondsRemaining: 5 }],
  ['without a clock nobody skips', 5_000, Number.NaN, { enabled: false, secondsRemaining: 0 }],
])('%s', (_, skipAvailableAtMs, nowMs, expected) => {
  // The first row becomes 62_000 and 64_999, a millisecond short of 65_000, which rounds up to 1
  // second.
  const start = 60_000;
  const skip = skipAvailableAtMs === undefined ? undefined : start + skipAvailableAtMs;
  const found = computeInStreamSkip({ startedAtMs: start, skipAvailableAtMs: skip, nowMs: start + nowMs });
  expect(found).toMatchObject(expected);
});
