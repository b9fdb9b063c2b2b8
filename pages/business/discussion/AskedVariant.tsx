import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { ProductVariant } from '../product/publishedProduct.ts';

interface AskedVariantProps {
  variantId: string;
  /** Those that there are by now. */
  variants: readonly ProductVariant[] | undefined;
}

/** About which variant a question is, as the answer may hold for no other. */
export function AskedVariant({ variantId, variants }: AskedVariantProps) {
  const { t, locale } = useTranslation('questions');
  const variant = variants?.find(({ id }) => id === variantId);
  return variant ? joinLabel(t('variant'), variant.title, locale) : t('variant');
}
