import type { ProductOffer, ProductVariant } from './publishedProduct.ts';

type Offer = Pick<
  ProductOffer,
  'variantId' | 'countryCode' | 'priceDisplayMode' | 'amountMinor' | 'maximumAmountMinor' | 'currency'
>;

/** A card has room for one price. Where the variants of a product cost different amounts, it says from where they begin. */
export function summarizePrice<Shown extends Offer>(
  shown: Shown,
  { offers, variants }: { readonly offers: readonly Offer[]; readonly variants: readonly Pick<ProductVariant, 'id'>[] },
): Shown {
  const own = offers.filter(({ variantId }) => variantId !== null);
  // What the product itself costs counts only while a variant has no price of its own.
  const isComplete = variants.length > 0 && variants.every(({ id }) => own.some(({ variantId }) => variantId === id));
  const isComparable = ({ currency, countryCode, amountMinor }: Offer) =>
    currency === shown.currency && countryCode === shown.countryCode && amountMinor !== null;
  const priced = (isComplete ? own : offers).filter(isComparable);
  const amounts = priced.map(({ amountMinor }) => amountMinor ?? 0);
  if (shown.amountMinor === null || amounts.every(amount => amount === shown.amountMinor)) return shown;
  return {
    ...shown,
    priceDisplayMode: 'starting_from',
    amountMinor: Math.min(...amounts),
    maximumAmountMinor: null,
  };
}
