import type { ProductCore } from '#business/products/productCore.ts';
import { seedStructuredDetails } from '#business/products/seedStructuredDetails.ts';
import type { DetailSection, StructuredProductDetails } from '#business/products/structuredProductDetails.ts';
import { beyond } from '../../core/beyond.ts';
import { currentTime } from '../../core/schema.ts';
import type { ProductContent } from './products.ts';

/** A page outside, and who it belongs to. Here nobody changes hands. */
export const describeDestination = (url: string) => ({ url, domain: new URL(url).hostname, domainRevision: '1' });

type Picture = Pick<ProductContent['media'][number], 'width' | 'height'>;

/** What everybody would see of a draft. Notes about where something comes from stay with the business. */
export function toContent(
  core: ProductCore,
  written: StructuredProductDetails | null,
  findPicture: (mediaId: string) => Picture,
): ProductContent {
  const details = written ?? seedStructuredDetails(core);
  const { name, shortDescription, description, productType } = core;
  const sourceOf = (id: string | null) => details.sourceObservations.find(one => one.id === id);
  const variantsWith = (mediaId: string) =>
    details.variants.filter(({ mediaIds }) => mediaIds.includes(mediaId)).map(({ id }) => id);
  return {
    name,
    shortDescription,
    description,
    productType,
    options: details.options,
    defaultVariantId: details.defaultVariantId,
    variants: details.variants.map(({ id, title, optionValueIds, offerId }) => ({
      id,
      title,
      optionValueIds,
      offerId,
    })),
    offers: details.offers.map(
      ({ destinationUrl: url, observationId, priceBasis, taxStatus, shippingStatus, ...offer }) => ({
        ...offer,
        source: { kind: sourceOf(observationId)?.kind ?? 'seller_manual', ...beyond({ observedAt: currentTime() }) },
        destination: url ? describeDestination(url) : null,
      }),
    ),
    media: details.mediaAssignments.map(({ mediaId: id, position, isPrimary, caption, altText, variantIds }) => ({
      id,
      position,
      isPrimary,
      caption,
      altText,
      ...findPicture(id),
      variantIds: [...new Set([...variantIds, ...variantsWith(id)])],
    })),
    hotspots: details.hotspots.items,
    highlights: details.highlights.items,
    specGroups: details.specifications.items,
    dimensions: details.dimensions.items,
    packageContents: details.packageContents.items,
    conditions: details.conditions.items,
  };
}

/** The draft of a product that was published before anybody wrote it here. */
export function fromContent(
  content: ProductContent,
  slug: string,
): { core: ProductCore; details: StructuredProductDetails } {
  const section = <Item>(items: readonly Item[]) => ({
    state: items.length ? ('provided' as const) : ('not_supplied' as const),
    items,
  });
  const unobserved = { observationId: null };
  const { name, shortDescription, description, options, defaultVariantId } = content;
  const core: ProductCore = {
    name,
    slug,
    shortDescription,
    description,
    productType: content.productType as ProductCore['productType'],
    priceDisplayMode: 'not_displayed',
    priceAmountMinor: null,
    maximumPriceAmountMinor: null,
    currency: content.offers[0]?.currency ?? 'USD',
    availability: 'unknown',
    purchaseUrl: null,
    productUrl: null,
    supportUrl: null,
  };
  const details = {
    schemaVersion: 1,
    options,
    defaultVariantId,
    variants: content.variants.map(one => ({ ...one, mediaIds: [] })),
    offers: content.offers.map(({ source, destination, ...offer }) => ({
      ...offer,
      priceBasis: null,
      taxStatus: 'unknown',
      shippingStatus: 'unknown',
      amountMinor: offer.priceDisplayMode === 'free' ? 0 : offer.amountMinor,
      destinationUrl: destination?.url ?? null,
      ...unobserved,
    })),
    mediaAssignments: content.media.map(({ id: mediaId, altText, caption, position, isPrimary, variantIds }) => ({
      mediaId,
      role: 'original',
      altText,
      caption,
      position,
      isPrimary,
      variantIds,
      viewKey: null,
    })),
    sourceObservations: [],
    specifications: section(
      content.specGroups.map(group => ({
        ...group,
        attributes: group.attributes.map(one => ({ ...one, key: one.label, ...unobserved })),
      })),
    ),
    highlights: section(content.highlights),
    packageContents: section(content.packageContents),
    conditions: section(content.conditions.map(one => ({ ...one, ...unobserved }))),
    dimensions: section(content.dimensions.map(one => ({ ...one, ...unobserved }))),
    hotspots: section(content.hotspots),
  } satisfies Record<keyof StructuredProductDetails | DetailSection, unknown>;
  // The public form knows its words as texts only.
  return { core, details: details as unknown as StructuredProductDetails };
}
