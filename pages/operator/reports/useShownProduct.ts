import type { ShownProduct } from '#business/product/shownProduct.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

/** Answers what of a product somebody had before them: all of it, or where that says more than the product itself. */
export function useShownProduct() {
  const { t, locale } = useTranslation('reportDesks');
  const countries = new Intl.DisplayNames([getUiLanguageTag(locale)], { type: 'region' });
  return ({ productId, revisionId, variantId, countryCode }: ShownProduct, isWhole: boolean): readonly string[] => {
    const country = countryCode && (countries.of(countryCode) ?? countryCode);
    const told = (label: string, value: string | null) => joinLabel(label, value ?? t('notSpecified'), locale);
    return [
      ...(isWhole ? [told(t('field.product'), productId), t('field.revision', { id: revisionId })] : []),
      ...(isWhole || variantId ? [told(t('field.variantOf'), variantId)] : []),
      ...(isWhole || country ? [told(t('field.country'), country)] : []),
    ];
  };
}
