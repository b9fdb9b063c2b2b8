import { expect, test } from 'vitest';
import { findDetailFault, measureDetails } from './findDetailFault.ts';
import { type ProductCore, storedCore } from './productCore.ts';
import { pruneStructuredReferences } from './pruneStructuredReferences.ts';
import { addPicture, seedStructuredDetails } from './seedStructuredDetails.ts';
import type { StructuredProductDetails } from './structuredProductDetails.ts';

const newId = () => crypto.randomUUID();
const core: ProductCore = {
  name: 'Lamp',
  slug: 'lamp',
  shortDescription: '',
  description: '',
  productType: 'physical_product',
  priceDisplayMode: 'fixed_price',
  priceAmountMinor: 1_250,
  maximumPriceAmountMinor: null,
  currency: 'USD',
  availability: 'pre_order',
  purchaseUrl: null,
  productUrl: 'https://lamps.example/',
  supportUrl: null,
};
const [red, blue, one, other, photo] = [newId(), newId(), newId(), newId(), newId()];
const first = seedStructuredDetails(core);
const offer = first.offers[0]!;
const variant = { title: 'Lamp', mediaIds: [photo], offerId: null };
const lamp: StructuredProductDetails = {
  ...addPicture(first, photo),
  options: [
    {
      id: newId(),
      name: 'Colour',
      position: 0,
      values: [red, blue].map((id, position) => ({ id, label: id, position, swatchHex: null })),
    },
  ],
  variants: [
    { ...variant, id: one, optionValueIds: [red] },
    { ...variant, id: other, optionValueIds: [blue] },
  ],
  defaultVariantId: other,
  offers: [offer, { ...offer, id: newId(), variantId: other }],
  hotspots: {
    state: 'provided',
    items: [{ id: newId(), mediaId: photo, x: 0, y: 1, title: 'Here', description: '', detailMediaId: null }],
  },
};

test('begins with what the product has said of its price', () => {
  expect(offer).toMatchObject({
    amountMinor: 1_250,
    availability: 'preorder',
    destinationUrl: 'https://lamps.example/',
  });
});

test('an amount that no field shows any more keeps nobody from saving', () => {
  const old = { ...core, priceDisplayMode: 'contact_for_price', maximumPriceAmountMinor: 2_000 };
  expect(findDetailFault(seedStructuredDetails(storedCore(old, 'core')))).toBeUndefined();
});

test.each<[string | undefined, string, Partial<StructuredProductDetails>]>([
  [undefined, 'all is there', {}],
  ['INVALID_STRUCTURED_PRODUCT', 'a title is empty', { options: [{ ...lamp.options[0]!, name: ' ' }] }],
  ['INVALID_STRUCTURED_PRODUCT', 'a price is missing', { offers: [{ ...offer, amountMinor: null }] }],
  ['INVALID_STRUCTURED_PRODUCT', 'a price is no number', { offers: [{ ...offer, amountMinor: Number.NaN }] }],
  ['INVALID_STRUCTURED_PRODUCT', 'a link isn’t safe', { offers: [{ ...offer, destinationUrl: 'http://a.example' }] }],
  ['INVALID_STRUCTURED_PRODUCT', 'something names what isn’t there', { defaultVariantId: newId() }],
  [
    'OPTIONS_INCOMPLETE',
    'a variant leaves an option open',
    { variants: [{ ...lamp.variants[0]!, optionValueIds: [] }, lamp.variants[1]!] },
  ],
  [
    'VARIANT_COMBINATION_DUPLICATE',
    'two variants are the same',
    { variants: lamp.variants.map(one => ({ ...one, optionValueIds: [red] })) },
  ] as const,
])('finds %s where %s', (fault, _, changes) => {
  expect(findDetailFault({ ...lamp, ...changes })?.code).toBe(fault);
});

test('names the one item that is wrong, also where it closes an old section', () => {
  const condition = {
    kind: 'other',
    text: '',
    publicUrl: null,
    observationId: null,
    variantIds: [],
    countryCode: null,
  };
  const items = ['Returns', ''].map(title => ({ ...condition, id: newId(), title }));
  const faults = [
    { conditions: { state: 'provided', items } },
    { variants: lamp.variants.map(one => ({ ...one, optionValueIds: [red] })) },
  ].map(changes => findDetailFault({ ...lamp, ...changes }));
  expect(faults).toMatchObject([
    { part: 'conditions', index: 1 },
    { part: 'variants', index: 1 },
  ]);
});

test('what belonged to something goes with it', () => {
  const [kept] = lamp.variants;
  const withoutOther = pruneStructuredReferences(lamp, { ...lamp, variants: [kept!] });
  expect(withoutOther).toMatchObject({ defaultVariantId: null, offers: [offer] });
  const withoutPhoto = pruneStructuredReferences(lamp, { ...lamp, mediaAssignments: [] });
  expect(withoutPhoto.hotspots.items).toEqual([]);
  expect(withoutPhoto.variants.flatMap(({ mediaIds }) => mediaIds)).toEqual([]);
  expect([withoutOther, withoutPhoto].map(findDetailFault)).toEqual([undefined, undefined]);
});

test.each([
  [1e21, 22],
  [1.5e-7, 10],
  [-2.5, 4],
  [{ a: [1, 'ı'], b: null }, '{"a": [1, "ı"], "b": null}'.length + 1],
])('measures %o as the database writes it', (value, bytes) => expect(measureDetails(value)).toBe(bytes));
