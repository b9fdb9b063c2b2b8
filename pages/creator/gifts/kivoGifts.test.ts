import { expect, test } from 'vitest';
import { chainLevel, nextChainStep } from './kivoGifts.ts';

test.each([
  [499, 0, 500],
  [500, 1, 2_000],
  [30_000, 5, 25_000],
])('%i Kivo in a stream are level %i, and the next one takes %i', (total, level, next) => {
  expect([chainLevel(total), nextChainStep(total)]).toEqual([level, next]);
});
