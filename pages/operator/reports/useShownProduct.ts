import type { ShownProduct } from '#business/product/shownProduct.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

/** Answers what of a product somebody had before them, where that says more than the product itself. */
export function useShownProduct() {
  const { t, locale } = useTranslation('reportDesks');
  const countries = new Intl.DisplayNames([getUiLanguageTag(locale)], { type: 'region' });
  return ({ variantId, countryCode }: ShownProduct): readonly string[] => [
    ...(countryCode ? [joinLabel(t('field.country'), countries.of(countryCode) ?? countryCode, locale)] : []),
    ...(variantId ? [joinLabel(t('field.variantOf'), variantId, locale)] : []),
  ];
}
