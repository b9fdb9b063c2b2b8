import { isSame } from '#core/values/isSame.ts';
import { firstOfferId } from '../firstOfferId.ts';
import type { DetailedOffer, DetailedVariant, StructuredProductDetails } from '../structuredProductDetails.ts';

export const makeOffer = (offers: readonly DetailedOffer[]): DetailedOffer => ({
  id: crypto.randomUUID(),
  variantId: null,
  countryCode: null,
  priceDisplayMode: 'not_displayed',
  amountMinor: null,
  maximumAmountMinor: null,
  currency: offers[0]?.currency ?? 'USD',
  availability: 'unknown',
  availabilityText: null,
  priceBasis: null,
  taxStatus: 'unknown',
  shippingStatus: 'unknown',
  destinationUrl: null,
  observationId: null,
});

/** For what a variant is sold: its own offer, or else what holds for the whole product. */
export const offerOf = (offers: readonly DetailedOffer[], variant: DetailedVariant): DetailedOffer | undefined =>
  offers.find(({ id }) => id === variant.offerId) ??
  offers.find(({ variantId }) => variantId === variant.id) ??
  offers.find(({ variantId }) => variantId === null);

type Sold = Pick<StructuredProductDetails, 'offers' | 'variants'>;

/** The first offer of its own for a variant. */
function beginOffer({ offers }: Sold, variant: DetailedVariant): DetailedOffer {
  const { id: variantId } = variant;
  const id = firstOfferId(variantId);
  const isTaken = offers.some(one => one.id === id);
  return { ...(offerOf(offers, variant) ?? makeOffer(offers)), id: isTaken ? crypto.randomUUID() : id, variantId };
}

type Details = StructuredProductDetails | null;

/** What two people have changed since, told so that each variant comes out of it as a whole. */
export function relateVariants(before: Details, own: Details, current: Details): Details {
  if (!before || !own || !current) return before;
  const isIn = ({ offers }: Sold, id: string) => offers.some(one => one.id === id);
  const shared = own.offers.filter(({ id }) => !isIn(before, id) && isIn(current, id));
  // What both have begun is compared with how it began.
  const begun = shared.flatMap(({ id, variantId }) => {
    const variant = before.variants.find(one => one.id === variantId);
    return variant ? [{ ...beginOffer(before, variant), id }] : [];
  });
  return tieOffers({ ...before, offers: [...before.offers, ...begun] }, [own, current]);
}

/**
 * Where one has removed a variant while another has changed something of it, all of it counts as changed: it stays with what
 * it costs, or goes.
 */
function tieOffers(before: StructuredProductDetails, sides: readonly Sold[]): StructuredProductDetails {
  const partsOf = ({ variants, offers }: Sold, variant: string | null) => [
    variants.find(({ id }) => id === variant),
    offers.filter(({ variantId }) => variantId === variant),
  ];
  function isTorn(variant: string | null): boolean {
    const [kept, ...others] = sides.filter(({ variants }) => variants.some(({ id }) => id === variant));
    return kept !== undefined && !others.length && !isSame(partsOf(kept, variant), partsOf(before, variant));
  }
  return {
    ...before,
    variants: before.variants.map(one => (isTorn(one.id) ? { ...one, title: '' } : one)),
    offers: before.offers.map(one => (isTorn(one.variantId) ? { ...one, variantId: null } : one)),
  };
}

/** Sells one variant otherwise. Until now it may have had no offer of its own. */
export function changeVariantOffer(
  { offers, variants }: Sold,
  variantId: string,
  changes: Partial<DetailedOffer>,
): Partial<StructuredProductDetails> {
  const variant = variants.find(({ id }) => id === variantId);
  if (!variant) return {};
  const offer = offerOf(offers, variant);
  if (offer?.variantId === variantId) {
    return { offers: offers.map(one => (one === offer ? { ...one, ...changes } : one)) };
  }
  const own = { ...beginOffer({ offers, variants }, variant), ...changes };
  return {
    offers: [...offers, own],
    variants: variants.map(one => (one === variant ? { ...one, offerId: own.id } : one)),
  };
}
