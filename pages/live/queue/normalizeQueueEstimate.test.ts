import { expect, test } from 'vitest';
import { normalizeQueueEstimate } from './normalizeQueueEstimate.ts';

test.each([
  [1, 92],
  [18, 10],
  [30, 8],
])('with %i people ahead the bar is filled to %i %%', (ahead, percent) =>
  expect(normalizeQueueEstimate({ ahead, seconds: 0 })).toMatchObject({ percent }),
);

test.each([
  [0, 'seconds', 0],
  [59, 'seconds', 59],
  [89, 'minutes', 1],
  [90, 'minutes', 2],
  [Number.NaN, 'seconds', 0],
])('a wait of %d seconds reads as %s: %i', (seconds, key, count) =>
  expect(normalizeQueueEstimate({ ahead: 1, seconds })).toMatchObject({ duration: { key, count } }),
);
