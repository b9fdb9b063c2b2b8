/*
 * Pins how one typed text reads differently by language: a lone mark before three digits may join
 * thousands or begin a fraction.
 */
import { expect, test } from 'vitest';
import type { UiLanguageCode } from '#contract/languages.ts';
import { parseNumber } from './parseNumber.ts';

test.each<[string, UiLanguageCode, number]>([
  ['12,500', 'en', 12_500],
  ['12,500', 'de', 12.5],
  ['-1.500', 'de', -1_500],
  ['1.500', 'en', 1.5],
  [' ,5 ', 'tr', 0.5],
  ['1e3', 'en', Number.NaN],
  ['', 'en', Number.NaN],
])('reads "%s" in %s as %d', (text, locale, number) => expect(parseNumber(text, locale)).toBe(number));
