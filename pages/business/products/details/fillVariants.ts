import type {
  DetailedOffer,
  DetailedVariant,
  ProductOption,
  StructuredProductDetails,
} from '../structuredProductDetails.ts';
import { makeOffer } from './variantOffers.ts';

type Value = ProductOption['values'][number];
type Combined = Pick<StructuredProductDetails, 'options' | 'variants'>;

/** So many variants fit into one product. */
const mostVariants = 500;

/** One value of each option, in every way. Values without a name aren't written yet. */
function listCombinations(options: StructuredProductDetails['options']): readonly (readonly Value[])[] {
  if (!options.length) return [];
  return options.reduce<readonly (readonly Value[])[]>(
    (all, { values }) => all.flatMap(one => values.filter(({ label }) => label.trim()).map(value => [...one, value])),
    [[]],
  );
}

const has = ({ optionValueIds: ids }: DetailedVariant, values: readonly Value[]): boolean =>
  ids.length === values.length && values.every(({ id }) => ids.includes(id));

function listMissing({ options, variants }: Combined): readonly (readonly Value[])[] {
  const missing = listCombinations(options).filter(values => !variants.some(one => has(one, values)));
  return variants.length + missing.length > mostVariants ? [] : missing;
}

/** How many combinations could still be made into variants. None where there would be too many. */
export const countMissingVariants = (details: Combined): number => listMissing(details).length;

/** What is sold from an amount, or up to one, costs exactly one once it is clear which variant is meant. */
const hasSeveralPrices = ({ priceDisplayMode: mode }: DetailedOffer) =>
  mode === 'starting_from' || mode === 'price_range';

const nameOf = (values: readonly Value[]): string => values.map(({ label }) => label.trim()).join(', ');

/**
 * Makes a variant of each combination that has none, with an offer of its own that begins as that of the whole product.
 * A variant that lacks the value of a newer option becomes the first that fits.
 */
export function fillVariants(
  details: Combined & Pick<StructuredProductDetails, 'offers' | 'defaultVariantId'>,
): Partial<StructuredProductDetails> {
  const { options, defaultVariantId } = details;
  const common = details.offers.find(({ variantId }) => variantId === null) ?? makeOffer(details.offers);
  const price = hasSeveralPrices(common) && ({ priceDisplayMode: 'fixed_price', maximumAmountMinor: null } as const);
  const variants = [...details.variants];
  const offers = [...details.offers];
  for (const values of listMissing(details)) {
    const optionValueIds = values.map(({ id }) => id);
    const open = variants.findIndex(
      one => one.optionValueIds.length < options.length && one.optionValueIds.every(id => optionValueIds.includes(id)),
    );
    const known = variants[open];
    if (known) {
      variants[open] = { ...known, title: nameOf(values), optionValueIds };
      continue;
    }
    const variantId = crypto.randomUUID();
    const offer = { ...common, ...price, id: crypto.randomUUID(), variantId };
    offers.push(offer);
    variants.push({ id: variantId, title: nameOf(values), optionValueIds, mediaIds: [], offerId: offer.id });
  }
  return { variants, offers, defaultVariantId: defaultVariantId ?? variants[0]?.id ?? null };
}
