import { type DetailedVariant, type ProductDetails, type ProductOption, productDetails } from './productDetails.ts';

/** In bytes, as the backend's database writes it. */
const largest = 1_048_576;

export function measureDetails(value: unknown): number {
  if (typeof value === 'number') {
    return value.toLocaleString('en', { useGrouping: false, maximumFractionDigits: 20 }).length;
  }
  if (typeof value !== 'object' || value === null) return new TextEncoder().encode(JSON.stringify(value)).length;
  const inner = Array.isArray(value)
    ? value.map(measureDetails)
    : Object.entries(value).map(([name, one]) => measureDetails(name) + 2 + measureDetails(one));
  return 2 + inner.reduce((sum, one) => sum + one, 0) + 2 * Math.max(0, inner.length - 1);
}

export type DetailFault = 'INVALID_STRUCTURED_PRODUCT' | 'OPTIONS_INCOMPLETE' | 'VARIANT_COMBINATION_DUPLICATE';

/** Why these details can't be kept. Undefined when they can. */
export function findDetailFault(value: unknown): DetailFault | undefined {
  let details: ProductDetails;
  try {
    details = productDetails(value, 'details');
  } catch {
    return 'INVALID_STRUCTURED_PRODUCT';
  }
  const { options, variants } = details;
  if (options.some(({ values }) => !values.length) || !hasOnlyKnown(details)) return 'INVALID_STRUCTURED_PRODUCT';
  const isChosenOnce = ({ optionValueIds }: DetailedVariant, { values }: ProductOption) =>
    values.filter(({ id }) => optionValueIds.includes(id)).length === 1;
  if (variants.some(one => options.some(option => !isChosenOnce(one, option)))) return 'OPTIONS_INCOMPLETE';
  const combinations = new Set(variants.map(({ optionValueIds }) => optionValueIds.toSorted().join()));
  if (options.length && combinations.size < variants.length) return 'VARIANT_COMBINATION_DUPLICATE';
  return measureDetails(value) > largest ? 'INVALID_STRUCTURED_PRODUCT' : undefined;
}

/** Each thing once, and nothing that refers to what isn't there. */
function hasOnlyKnown(details: ProductDetails): boolean {
  const { options, variants, offers, mediaAssignments, sourceObservations, specifications } = details;
  const attributes = specifications.items.flatMap(({ attributes }) => attributes);
  const [ofVariants, ofMedia, ofSources, ofValues, ofAttributes, ofOffers] = [
    variants.map(({ id }) => id),
    mediaAssignments.map(({ mediaId }) => mediaId),
    sourceObservations.map(({ id }) => id),
    options.flatMap(({ values }) => values.map(({ id }) => id)),
    attributes.map(({ id }) => id),
    offers.map(({ id }) => id),
  ] as const;
  const isOnce = (all: readonly string[]) => new Set(all).size === all.length;
  const are = (known: readonly string[], ...named: readonly (string | null)[]) =>
    named.every(one => one === null || known.includes(one));
  const { highlights, packageContents, conditions, dimensions, hotspots } = details;
  return (
    [ofVariants, ofMedia, ofSources, ofValues, ofAttributes, ofOffers].every(isOnce) &&
    mediaAssignments.filter(({ isPrimary }) => isPrimary).length <= 1 &&
    are(ofVariants, details.defaultVariantId) &&
    variants.every(
      one => are(ofValues, ...one.optionValueIds) && are(ofMedia, ...one.mediaIds) && are(ofOffers, one.offerId),
    ) &&
    offers.every(one => are(ofVariants, one.variantId) && are(ofSources, one.observationId)) &&
    mediaAssignments.every(one => are(ofVariants, ...one.variantIds)) &&
    attributes.every(one => are(ofSources, one.observationId)) &&
    highlights.items.every(one => are(ofAttributes, one.attributeId)) &&
    packageContents.items.every(one => are(ofMedia, one.mediaId) && are(ofVariants, ...one.variantIds)) &&
    conditions.items.every(one => are(ofSources, one.observationId) && are(ofVariants, ...one.variantIds)) &&
    dimensions.items.every(
      one => are(ofVariants, one.variantId) && are(ofMedia, one.mediaId) && are(ofSources, one.observationId),
    ) &&
    hotspots.items.every(one => are(ofMedia, one.mediaId, one.detailMediaId))
  );
}
