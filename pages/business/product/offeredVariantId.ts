import type { PublishedProduct } from './publishedProduct.ts';

/** The variant that somebody means, or the first to be shown when the business no longer offers just that one. */
export const offeredVariantId = (
  { variants, defaultVariantId }: Pick<PublishedProduct, 'variants' | 'defaultVariantId'>,
  variantId: string | null,
): string | null => (variants.some(({ id }) => id === variantId) ? variantId : defaultVariantId);
