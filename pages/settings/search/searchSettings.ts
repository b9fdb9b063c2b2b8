import { settingsSectionLabel, translateSettings } from '#core/settings/settingsI18n.ts';
import { getUiLanguageTag, type UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import { type SettingsSearchEntry, settingsSearchIndex } from './settingsSearchIndex.ts';

/** The entries that hold every word of the query, also in part and in any order. */
export function searchSettings(query: string, language: UiLanguageCode): readonly SettingsSearchEntry[] {
  const tag = getUiLanguageTag(language);
  const terms = query.toLocaleLowerCase(tag).split(/\s+/).filter(Boolean);
  if (terms.length === 0) return [];
  return settingsSearchIndex.filter(({ section, title, description, words }) => {
    const texts = [
      translateSettings(title, language),
      translateSettings(description, language),
      settingsSectionLabel(section, language),
      section,
      ...words,
    ];
    const text = texts.join(' ').toLocaleLowerCase(tag);
    return terms.every(term => text.includes(term));
  });
}
