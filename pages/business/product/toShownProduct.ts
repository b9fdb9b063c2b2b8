import type { ProductPieceProps } from './productPlaces.ts';
import type { ShownProduct } from './shownProduct.ts';

export const toShownProduct = ({ product, configuration, countryCode }: ProductPieceProps): ShownProduct => ({
  schemaVersion: 1,
  kind: 'product',
  productId: product.identity.productId,
  revisionId: product.revision.id,
  variantId: configuration.variant?.id ?? null,
  countryCode,
});
