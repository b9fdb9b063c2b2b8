import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { listOnce } from './listOnce.ts';

/** All currencies, with their names. */
export const listCurrencies = listOnce((locale: UiLanguageCode) => {
  const names = new Intl.DisplayNames(getUiLanguageTag(locale), { type: 'currency' });
  return Intl.supportedValuesOf('currency').map(value => ({ value, label: `${value} · ${names.of(value)}` }));
});
