import { writePlainNumber } from '#i18n/languages/writePlainNumber.ts';
import {
  type DetailedVariant,
  type ProductOption,
  type StructuredProductDetails,
  structuredProductDetails,
} from './structuredProductDetails.ts';

/** In bytes, as the backend's database writes it. */
const largest = 1_048_576;

export function measureDetails(value: unknown): number {
  if (typeof value === 'number') return writePlainNumber(value, 'en').length;
  if (typeof value !== 'object' || value === null) return new TextEncoder().encode(JSON.stringify(value)).length;
  const inner = Array.isArray(value)
    ? value.map(measureDetails)
    : Object.entries(value).map(([name, one]) => measureDetails(name) + 2 + measureDetails(one));
  return 2 + inner.reduce((sum, one) => sum + one, 0) + 2 * Math.max(0, inner.length - 1);
}

export interface DetailFault {
  readonly code: 'INVALID_STRUCTURED_PRODUCT' | 'OPTIONS_INCOMPLETE' | 'VARIANT_COMBINATION_DUPLICATE';
  /** Which item of which part is wrong, where it is one alone. */
  readonly part?: string | undefined;
  readonly index?: number;
}

/** The readers name the place: `details.offers[2].currency should be …`. */
function findPlace(error: unknown): Pick<DetailFault, 'part' | 'index'> {
  const [, part, index] =
    /^details\.(\w+)(?:\.items)?\[(\d+)\]/.exec(error instanceof Error ? error.message : '') ?? [];
  return part ? { part, index: Number(index) } : {};
}

/** Why these details can't be kept. Undefined when they can. */
export function findDetailFault(value: unknown): DetailFault | undefined {
  let details: StructuredProductDetails;
  try {
    details = structuredProductDetails(value, 'details');
  } catch (error) {
    return { code: 'INVALID_STRUCTURED_PRODUCT', ...findPlace(error) };
  }
  const { options, variants } = details;
  const empty = options.findIndex(({ values }) => !values.length);
  if (empty >= 0) return { code: 'INVALID_STRUCTURED_PRODUCT', part: 'options', index: empty };
  if (!hasOnlyKnown(details)) return { code: 'INVALID_STRUCTURED_PRODUCT' };
  const isChosenOnce = ({ optionValueIds }: DetailedVariant, { values }: ProductOption) =>
    values.filter(({ id }) => optionValueIds.includes(id)).length === 1;
  const open = variants.findIndex(one => options.some(option => !isChosenOnce(one, option)));
  if (open >= 0) return { code: 'OPTIONS_INCOMPLETE', part: 'variants', index: open };
  const combinations = variants.map(({ optionValueIds }) => optionValueIds.toSorted().join());
  const again = options.length ? combinations.findIndex((one, index) => combinations.indexOf(one) < index) : -1;
  if (again >= 0) return { code: 'VARIANT_COMBINATION_DUPLICATE', part: 'variants', index: again };
  return measureDetails(value) > largest ? { code: 'INVALID_STRUCTURED_PRODUCT' } : undefined;
}

/** Each thing once, and nothing that refers to what isn't there. */
function hasOnlyKnown(details: StructuredProductDetails): boolean {
  const { options, variants, offers, mediaAssignments, sourceObservations, specifications } = details;
  const attributes = specifications.items.flatMap(({ attributes }) => attributes);
  const ofVariants = variants.map(({ id }) => id);
  const ofMedia = mediaAssignments.map(({ mediaId }) => mediaId);
  const ofSources = sourceObservations.map(({ id }) => id);
  const ofValues = options.flatMap(({ values }) => values.map(({ id }) => id));
  const ofAttributes = attributes.map(({ id }) => id);
  const ofOffers = offers.map(({ id }) => id);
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
