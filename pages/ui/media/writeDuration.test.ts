import { expect, test } from 'vitest';
import { writeDuration } from './writeDuration.ts';

test.each([
  [0, '0:00'],
  [59.9, '0:59'],
  [724, '12:04'],
  [3600, '1:00:00'],
  [Number.NaN, '0:00'],
])('%d seconds', (seconds, text) => {
  expect(writeDuration(seconds)).toBe(text);
});
