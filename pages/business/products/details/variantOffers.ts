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

/** Sells one variant otherwise. Until now it may have had no offer of its own. */
export function changeVariantOffer(
  { offers, variants }: Pick<StructuredProductDetails, 'offers' | 'variants'>,
  variantId: string,
  changes: Partial<DetailedOffer>,
): Partial<StructuredProductDetails> {
  const variant = variants.find(({ id }) => id === variantId);
  if (!variant) return {};
  const offer = offerOf(offers, variant) ?? makeOffer(offers);
  if (offer.variantId === variantId) {
    return { offers: offers.map(one => (one === offer ? { ...one, ...changes } : one)) };
  }
  const own = { ...offer, ...changes, id: crypto.randomUUID(), variantId };
  return {
    offers: [...offers, own],
    variants: variants.map(one => (one === variant ? { ...one, offerId: own.id } : one)),
  };
}
