import type { ProductPieceProps } from './productPlaces.ts';
import type { PublishedProduct } from './publishedProduct.ts';
import type { ShownProduct } from './shownProduct.ts';

/** A product as its page shows it. */
export const toShownProduct = ({ product, configuration, countryCode }: ProductPieceProps): ShownProduct =>
  toShownVariant(product, configuration.variant?.id ?? null, countryCode);

export const toShownVariant = (
  { identity, revision }: Pick<PublishedProduct, 'identity' | 'revision'>,
  variantId: string | null,
  countryCode: string | null,
): ShownProduct => ({
  schemaVersion: 1,
  kind: 'product',
  productId: identity.productId,
  revisionId: revision.id,
  variantId,
  countryCode,
});
