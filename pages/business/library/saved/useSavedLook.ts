import type { RefObject } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useNearView } from '#ui/lists/useNearView.ts';
import { productService } from '../../product/productService.ts';
import type { PublishedProduct } from '../../product/publishedProduct.ts';
import { resolveProductConfiguration } from '../../product/resolveProductConfiguration.ts';
import { summarizePrice } from '../../product/summarizePrice.ts';
import type { SavedProduct } from '../libraryRecords.ts';

type Summary = NonNullable<SavedProduct['currentProduct']>;
/** No `offer` at all while nobody knows what it costs. */
type SavedLook = Pick<Summary, 'businessDisplayName' | 'variantTitle' | 'image'> & Partial<Pick<Summary, 'offer'>>;

/** How far outside the visible part of the list a product is asked for, in pixels. */
const margin = 400;

/**
 * How a saved product looks, who offers it and what it costs. Where the list doesn't say so, its page does, once the card
 * comes near.
 */
export function useSavedLook(
  { currentProduct: product, savedSelection: { variantId } }: SavedProduct,
  card: RefObject<Element | null>,
): SavedLook | undefined {
  const isBare = product !== null && !product.image && !product.offer;
  const isNear = useNearView(card, { margin, once: true, disabled: !isBare });
  const page = useLoaded(isNear ? product?.revisionId : undefined, () => {
    const { businessSlug, slug: productSlug } = product!;
    return productService.getPublishedProduct({ businessSlug, productSlug, variantId: null, countryCode: null });
  });
  if (!isBare) return product ?? undefined;
  const found = page.state === 'there' && page.data !== 'missing' ? page.data : undefined;
  if (found) return describe(found, variantId);
  const { offer: _, ...named } = product;
  return named;
}

function describe(product: PublishedProduct, variantId: string | null): SavedLook {
  const isChosen = product.variants.some(({ id }) => id === variantId);
  const shown = resolveProductConfiguration(product, isChosen ? variantId : product.defaultVariantId, null);
  const { variant = null, offer = null, media: [image = null] = [] } = shown ?? {};
  return {
    businessDisplayName: product.identity.businessDisplayName,
    variantTitle: isChosen && variant ? variant.title : null,
    image,
    offer: offer && !isChosen ? summarizePrice(offer, product) : offer,
  };
}
