/*
 * Checks separators, bigint input and fraction digits across languages.
 */
import { expect, it } from 'vitest';
import { writeNumber, writeUsed } from './writeNumber.ts';

it('writes numbers as they are written in the language, in Portuguese as in Portugal', () => {
  // European Portuguese groups by a no-break space, where Brazilian would write a point.
  expect(writeNumber(12_345, 'pt')).toBe('12\u00a0345');
  expect(writeNumber(12_345n, 'de')).toBe('12.345');
  expect([writeNumber(0.123456, 'de'), writeNumber(0.123456, 'de', 6)]).toEqual(['0,123', '0,123456']);
  expect(writeUsed(1_200, 4_000, 'en')).toBe('1,200 / 4,000');
});
