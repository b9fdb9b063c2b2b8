import { useState } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { getUiLanguageTag, listUiLanguages } from '#i18n/languages/uiLanguages.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import './LanguageList.css';

interface LanguageListProps {
  value: UiLanguageCode;
  onChange: (language: UiLanguageCode) => void;
}

/** Each language by its own name and by the one that the person knows, and found by its English one too. */
export function LanguageList({ value, onChange }: LanguageListProps) {
  const { t, locale } = useSettingsTranslation();
  const [query, setQuery] = useState('');
  const wanted = toPlainLetters(query.trim());
  const names = new Intl.DisplayNames(getUiLanguageTag(locale), { type: 'language' });
  const languages = listUiLanguages().map(language => ({ ...language, name: names.of(language.code) ?? '' }));
  const found = languages.filter(({ bcp47, nativeLabel, englishLabel, name }) =>
    [nativeLabel, name, englishLabel, bcp47].some(text => toPlainLetters(text).includes(wanted)),
  );
  return (
    <div className="settings-languages">
      <SearchInput
        value={query}
        onChange={setQuery}
        placeholder={t('language.searchPlaceholder')}
        aria-label={t('language.searchAria')}
      />
      {found.length > 0 ? (
        <ChoiceCards
          marks={({ value }) => ({ 'data-locale': value })}
          label={t('language.title')}
          value={value}
          onChange={onChange}
          options={found.map(({ code, bcp47, nativeLabel, name }) => ({
            value: code,
            label: nativeLabel,
            lang: bcp47,
            hint: name.toLowerCase() === nativeLabel.toLowerCase() ? bcp47 : `${name} · ${bcp47}`,
          }))}
        />
      ) : (
        <p role="status">{t('language.noResults', { query: query.trim() })}</p>
      )}
    </div>
  );
}
