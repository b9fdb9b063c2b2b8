import { expect, test } from 'vitest';
import { giftLauncherState, parseGiftAmount } from './kivoGifts.ts';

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
  [{}, true, 'open'],
  [{}, false, 'closed'],
  [{ ageBand: '16_17' }, true, 'guardian'],
  [{ monetization: 'ineligible' }, true, 'hidden'],
  [{ paused: true }, true, 'hidden'],
])('of %o with the gate at %s gifts are %s', (situation, giftsEnabled, state) => {
  expect(giftLauncherState({ ...situation, giftsEnabled })).toBe(state);
});
