import { expect, test } from 'vitest';
import { readAmount, writeAmount } from './minorUnits.ts';

test.each<[string, string, number]>([
  ['12', 'USD', 1_200],
  ['12.5', 'USD', 1_250],
  [' 12,50 ', 'USD', 1_250],
  ['12.505', 'USD', Number.NaN],
  ['1,000.00', 'USD', Number.NaN],
  ['-1', 'USD', Number.NaN],
  ['.5', 'USD', Number.NaN],
  ['100', 'JPY', 100],
  ['100.0', 'JPY', Number.NaN],
  ['12345678901234567', 'JPY', Number.NaN],
  ['12', 'US', Number.NaN],
])('reads "%s" in %s as %d', (text, currency, amount) => expect(readAmount(text, currency)).toBe(amount));

test('writes prices as people type them', () => {
  expect([writeAmount(1_250, 'USD', 'en'), writeAmount(1_250, 'USD', 'tr'), writeAmount(100, 'JPY', 'en')]).toEqual([
    '12.50',
    '12,50',
    '100',
  ]);
});
