/*
 * Checks how any value is reduced to a language code, and that the platform knows the tags.
 */
import { expect, it } from 'vitest';
import { SUPPORTED_UI_LANGUAGES } from '#contract/languages.ts';
import { listUiLanguages, normalizeUiLanguage } from './uiLanguages.ts';

// "english" is no code and gets "en" only as the fallback.
it.each([
  ['tr', 'tr'],
  ['TR', 'tr'],
  ['de-AT', 'de'],
  ['pt_BR', 'pt'],
  ['english', 'en'],
  ['ja', 'en'],
  ['', 'en'],
  [undefined, 'en'],
  [7, 'en'],
])('reduces %j to %s', (value, code) => expect(normalizeUiLanguage(value)).toBe(code));

it('knows tags that the platform formats by', () => {
  const tags = listUiLanguages().map(({ bcp47 }) => bcp47);
  expect(Intl.PluralRules.supportedLocalesOf(tags)).toEqual(tags);
  expect(tags).toHaveLength(SUPPORTED_UI_LANGUAGES.length);
});
