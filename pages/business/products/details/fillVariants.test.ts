/*
 * Follows one product from a single option to two, and checks that filling in variants gives each
 * an offer of its own, keeps what was there before, and leaves details in which findDetailFault
 * finds nothing.
 */
import { expect, test } from 'vitest';
import { createEditorState } from '../editing/editedProduct.ts';
import { findDetailFault } from '../findDetailFault.ts';
import { seedStructuredDetails } from '../seedStructuredDetails.ts';
import type { StructuredProductDetails } from '../structuredProductDetails.ts';
import { countMissingVariants, fillVariants } from './fillVariants.ts';
import { changeVariantOffer } from './variantOffers.ts';

const option = (name: string, labels: readonly string[]) => ({
  id: crypto.randomUUID(),
  name,
  position: 0,
  values: labels.map((label, position) => ({ id: crypto.randomUUID(), label, position, swatchHex: null })),
});
/**
 * The seed brings one offer for the whole product, "starting_from" 2_000. The third size has no
 * name yet.
 */
const bowl: StructuredProductDetails = {
  ...seedStructuredDetails({
    ...createEditorState('EUR').base.core,
    priceDisplayMode: 'starting_from',
    priceAmountMinor: 2_000,
  }),
  options: [option('Size', ['Small', 'Large', ''])],
};

test('a bowl in two sizes is typed once, and each size has a price of its own', () => {
  // The unnamed size doesn't count, so it is two and not three.
  expect(countMissingVariants(bowl)).toBe(2);
  const sized = { ...bowl, options: [option('Size', ['Small', 'Large'])] };
  const filled = { ...sized, ...fillVariants(sized) };
  const [small, large] = filled.variants;
  expect(filled.variants.map(({ title }) => title)).toEqual(['Small', 'Large']);
  // The large bowl already has its own offer from the filling, so that one is changed in place and
  // there are still three.
  const sold = { ...filled, ...changeVariantOffer(filled, large!.id, { amountMinor: 3_000 }) };
  const prices = sold.offers.map(({ variantId, priceDisplayMode, amountMinor }) => [
    variantId,
    priceDisplayMode,
    amountMinor,
  ]);
  // Only the offer of the whole product remains "starting_from"; its copies became fixed prices
  // with the same amount.
  expect(prices).toEqual([
    [null, 'starting_from', 2_000],
    [small!.id, 'fixed_price', 2_000],
    [large!.id, 'fixed_price', 3_000],
  ]);
  expect(findDetailFault(sold)).toBeUndefined();

  // Both variants now lack a colour, so all four combinations are missing: two are met by
  // completing the old variants, and two are made anew.
  const coloured = { ...sold, options: [...sold.options, option('Colour', ['Red', 'Blue'])] };
  const all = { ...coloured, ...fillVariants(coloured) };
  // Sorted, because completed variants stay in their place while new ones go to the end.
  expect(all.variants.map(({ title }) => title).sort()).toEqual([
    'Large, Blue',
    'Large, Red',
    'Small, Blue',
    'Small, Red',
  ]);
  // Red comes first, so the old large variant takes it and keeps its id, to which its offer of
  // 3_000 is tied.
  expect(all.variants).toContainEqual(expect.objectContaining({ id: large!.id, title: 'Large, Red' }));
  expect(findDetailFault(all)).toBeUndefined();
});
