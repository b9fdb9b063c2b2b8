import type { UiLanguageCode } from '#contract/languages.ts';
import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import { settingsSectionLabel, translateSettings } from '#core/settings/settingsI18n.ts';
import { type SettingsSearchEntry, settingsSearchIndex } from './settingsSearchIndex.ts';
import { settingsSwitches } from './settingsSwitches.ts';

const all = [...settingsSwitches, ...settingsSearchIndex];

/** "Who can write to me" is about writing. */
const longestFillWord = 3;

/**
 * The entries that hold every word of the query, also in part and in any order: first those that are called so, "Lock"
 * before "Clock", then those that hold it as it was typed. Short words count only where there are no longer ones.
 */
export function searchSettings(query: string, language: UiLanguageCode): readonly SettingsSearchEntry[] {
  const typed = toPlainLetters(query.trim());
  const words = query.split(/[\s?!.,]+/).filter(Boolean);
  const telling = words.filter(({ length }) => length > longestFillWord);
  const terms = (telling.length > 0 ? telling : words).map(toPlainLetters);
  if (terms.length === 0) return [];

  const holdsAll = (text: string) => terms.every(term => text.includes(term));
  const beginsWithAll = (text: string) => terms.every(term => ` ${text}`.includes(` ${term}`));
  const rankOf = (title: string, text: string) => {
    if (holdsAll(title)) return beginsWithAll(title) ? 0 : 1;
    return text.includes(typed) ? 2 : 3;
  };
  const found = all.flatMap(entry => {
    const title = toPlainLetters(translateSettings(entry.title, language));
    const text = toPlainLetters(textOf(entry, language));
    if (!holdsAll(text)) return [];
    return { entry, rank: rankOf(title, text) };
  });
  return found.toSorted((one, other) => one.rank - other.rank).map(({ entry }) => entry);
}

const textOf = ({ section, title, description, spoken, words }: SettingsSearchEntry, language: UiLanguageCode) =>
  [
    translateSettings(title, language),
    translateSettings(description, language),
    settingsSectionLabel(section, language),
    section,
    spoken ? translateSettings(spoken, language) : '',
    ...words,
  ].join(' ');
