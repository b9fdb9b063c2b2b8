import { useState } from 'react';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { getUiLanguageTag, listUiLanguages, type UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import './LanguageList.css';

interface LanguageListProps {
  value: UiLanguageCode;
  onChange: (language: UiLanguageCode) => void;
}

/** Each language by its own name, and found by its English one too. */
export function LanguageList({ value, onChange }: LanguageListProps) {
  const { t, locale } = useSettingsTranslation();
  const [query, setQuery] = useState('');
  const wanted = query.trim().toLocaleLowerCase(getUiLanguageTag(locale));
  const found = listUiLanguages().filter(({ code, bcp47, nativeLabel, englishLabel }) =>
    [nativeLabel.toLocaleLowerCase(bcp47), englishLabel.toLowerCase(), code, bcp47.toLowerCase()].some(name =>
      name.includes(wanted),
    ),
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
          label={t('language.title')}
          value={value}
          onChange={onChange}
          options={found.map(({ code, nativeLabel, englishLabel }) => ({
            value: code,
            label: nativeLabel,
            hint: englishLabel.toLowerCase() === nativeLabel.toLowerCase() ? undefined : englishLabel,
          }))}
        />
      ) : (
        <p role="status">{t('language.noResults', { query: query.trim() })}</p>
      )}
    </div>
  );
}
