import { firstOfferId } from './firstOfferId.ts';
import { type ProductCore, priceOf } from './productCore.ts';
import type { StructuredProductDetails } from './structuredProductDetails.ts';

/** The first details of a product: an offer that says what the product has said until now. */
export function seedStructuredDetails(
  core: ProductCore,
  productId: string = crypto.randomUUID(),
): StructuredProductDetails {
  const { availability, purchaseUrl, productUrl } = core;
  const nothing = { state: 'not_supplied', items: [] } as const;
  return {
    schemaVersion: 1,
    options: [],
    variants: [],
    defaultVariantId: null,
    offers: [
      {
        id: firstOfferId(productId),
        variantId: null,
        countryCode: null,
        ...priceOf(core),
        availability: availability === 'pre_order' ? 'preorder' : availability,
        availabilityText: null,
        priceBasis: null,
        taxStatus: 'unknown',
        shippingStatus: 'unknown',
        destinationUrl: purchaseUrl ?? productUrl,
        observationId: null,
      },
    ],
    mediaAssignments: [],
    sourceObservations: [],
    specifications: nothing,
    highlights: nothing,
    packageContents: nothing,
    conditions: nothing,
    dimensions: nothing,
    hotspots: nothing,
  };
}

/** The first picture of a product is the one that stands for it. */
export function addPicture(
  details: StructuredProductDetails,
  mediaId: string,
  altText: string | null = null,
): StructuredProductDetails {
  const { mediaAssignments: media } = details;
  if (media.some(one => one.mediaId === mediaId)) return details;
  const added: StructuredProductDetails['mediaAssignments'][number] = {
    mediaId,
    role: 'original',
    altText,
    caption: null,
    position: media.length,
    isPrimary: !media.length,
    variantIds: [],
    viewKey: null,
  };
  return { ...details, mediaAssignments: [...media, added] };
}
