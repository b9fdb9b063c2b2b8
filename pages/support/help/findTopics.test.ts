/*
 * Checks the topic search against the real help texts in several languages, and that each
 * translation has as many steps per topic as the English one. Both tests load the texts of a
 * language before they make its translator.
 */
import { expect, test } from 'vitest';
import { SUPPORTED_UI_LANGUAGES, type UiLanguageCode } from '#contract/languages.ts';
import { helpSupportCopy } from '../texts/helpSupportCopy.ts';
import { findTopics, stepsOf } from './findTopics.ts';
import { helpTopics } from './helpTopics.ts';

// “mi” is short and stands last, so it is looked for as “ mi”, at the beginning of a word.
// “xylophone” is in no topic and must give an empty list, not all topics.
test.each([
  ['en', 'My mic is not working', ['voice-screen-share']],
  ['en', 'mi', ['voice-screen-share']],
  ['en', 'I can’t hear anybody', ['voice-screen-share']],
  ['en', 'how do I join a community', ['communities']],
  ['en', 'forgot my password', ['getting-started']],
  ['en', 'headphones crossed out', ['voice-screen-share']],
  ['en', 'xylophone', []],
  ['de', 'Passwort vergessen', ['getting-started']],
  ['tr', 'MİKROFON', ['voice-screen-share']],
  ['ru', 'нет уведомлений', ['troubleshooting']],
] as const)('in %s “%s” finds %j', async (locale: UiLanguageCode, query, found) => {
  await helpSupportCopy.load(locale);
  expect(findTopics(helpSupportCopy.createTranslator(locale), query).map(({ id }) => id)).toEqual(found);
});

test.each(SUPPORTED_UI_LANGUAGES)('in %s every topic says as much as in English', async locale => {
  await helpSupportCopy.load(locale);
  const [own, english] = [locale, 'en' as const].map(helpSupportCopy.createTranslator);
  // Steps are the lines of one text, so a line break lost in translation shows up here as a
  // smaller count.
  for (const topic of helpTopics.flat()) expect(stepsOf(own!, topic)).toHaveLength(stepsOf(english!, topic).length);
});
