import { useStoreValue } from '#core/state/useStoreValue.ts';
import { offeredVariantId } from './offeredVariantId.ts';
import type { ProductPieceProps } from './productPlaces.ts';
import type { PublishedProduct } from './publishedProduct.ts';
import type { ShownProduct } from './shownProduct.ts';
import { toShownVariant } from './toShownProduct.ts';
import type { LatestProduct } from './useProduct.ts';

/** A product for a dialog over its page: as that has it now, unless the page shows another one meanwhile. */
export function useLatestProduct(product: PublishedProduct, latest: LatestProduct): PublishedProduct {
  const found = useStoreValue(latest);
  return found?.identity.productId === product.identity.productId ? found : product;
}

/** The same in the form in which somebody does something with it. */
export function useLatestShown({ product, latest, configuration, countryCode }: ProductPieceProps): ShownProduct {
  const offered = useLatestProduct(product, latest);
  const variantId = configuration.variant && offeredVariantId(offered, configuration.variant.id);
  return toShownVariant(offered, variantId, countryCode);
}
