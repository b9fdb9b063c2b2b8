import { expect, test } from 'vitest';
import { chainLevel, nextChainStep, parseGiftAmount } from './kivoGifts.ts';

test.each([
  ['750', 750],
  [' 1.500 ', 1_500],
  ['12 000', 12_000],
  ['0', undefined],
  ['1.5', undefined],
  ['200000', undefined],
  ['', undefined],
])('"%s" is read as %s Kivo', (typed, amount) => {
  expect(parseGiftAmount(typed)).toEqual(amount === undefined ? { ok: false } : { ok: true, amount });
});

test.each([
  [499, 0, 500],
  [500, 1, 2_000],
  [30_000, 5, 25_000],
])('%i Kivo in a stream are level %i, and the next one takes %i', (total, level, next) => {
  expect([chainLevel(total), nextChainStep(total)]).toEqual([level, next]);
});
