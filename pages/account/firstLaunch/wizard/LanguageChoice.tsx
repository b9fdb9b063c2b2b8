import { listUiLanguages } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Select } from '#ui/fields/Select.tsx';
import { useFirstLaunchSetup } from './useFirstLaunchSetup.ts';

/** The whole application speaks it at once. */
export function LanguageChoice() {
  const { t } = useTranslation('firstLaunch');
  const { setup, change } = useFirstLaunchSetup();
  return (
    <Select
      className="account-first-launch-language"
      aria-label={t('languageLabel')}
      value={setup.locale}
      options={listUiLanguages().map(({ code, nativeLabel }) => ({
        value: code,
        label: nativeLabel,
        icon: 'translate',
      }))}
      onChange={locale => void change({ locale })}
    />
  );
}
