import type { PublishedProduct } from './publishedProduct.ts';

/** The variant that somebody means. When the business no longer offers just that one, no other takes its place. */
export const offeredVariantId = (
  { variants }: Pick<PublishedProduct, 'variants'>,
  variantId: string | null,
): string | null => (variants.some(({ id }) => id === variantId) ? variantId : null);
