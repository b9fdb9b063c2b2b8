import { countCharacters } from '#core/values/countCharacters.ts';
import {
  country,
  currency,
  exactRecord,
  type Field,
  field,
  flag,
  id,
  list,
  number,
  one,
  optional,
  type ValueOf,
  wholeNumber,
  written,
} from '#core/values/replyFields.ts';
import { availabilities, isProductLink, isWholePrice, type Price, priceModes, upTo } from './productCore.ts';

const title = written('a title', value => value.trim() !== '' && countCharacters(value) <= 240);
const short = upTo(240);
const body = upTo(20_000);
const link = optional(written('a link', isProductLink));
const measure = optional(
  field('more than nothing', (value): value is number => Number.isFinite(value) && Number(value) > 0),
);
const share = field(
  'a part of one',
  (value): value is number => Number.isFinite(value) && Number(value) >= 0 && Number(value) <= 1,
);
const ids = list(id, 500);

export const attributeKinds = ['text', 'number', 'boolean', 'range', 'list', 'date', 'link'] as const;
export const attributeStates = ['provided', 'unknown', 'not_applicable'] as const;
export const highlightIcons = ['dimensions', 'delivery', 'warranty', 'support', 'image', 'community'] as const;
export const conditionKinds = [
  'shipping',
  'returns',
  'warranty',
  'service',
  'digital',
  'subscription',
  'other',
] as const;
export const mediaRoles = ['original', 'detail', 'thumbnail'] as const;
export const sourceKinds = ['seller_manual', 'seller_reference'] as const;
export const taxStates = ['included', 'excluded', 'unknown'] as const;
export const shippingStates = ['included', 'excluded', 'calculated_by_seller', 'unknown'] as const;
const sectionStates = ['not_supplied', 'provided', 'not_applicable'] as const;

const option = exactRecord({
  id,
  name: title,
  position: wholeNumber(),
  values: list(
    exactRecord({
      id,
      label: title,
      position: wholeNumber(),
      swatchHex: optional(written('a colour', value => /^#[\da-f]{6}$/i.test(value))),
    }),
    200,
  ),
});

const variant = exactRecord({ id, title, optionValueIds: list(id, 50), mediaIds: ids, offerId: optional(id) });

const amount = optional(wholeNumber());
const bareOffer = exactRecord({
  id,
  variantId: optional(id),
  countryCode: optional(country),
  priceDisplayMode: one(...priceModes),
  amountMinor: amount,
  maximumAmountMinor: amount,
  currency,
  availability: one(...availabilities),
  availabilityText: optional(upTo(500)),
  priceBasis: optional(
    exactRecord({
      quantity: field('more than nothing', (value): value is number => Number.isFinite(value) && Number(value) > 0),
      unit: short,
    }),
  ),
  taxStatus: one(...taxStates),
  shippingStatus: one(...shippingStates),
  destinationUrl: link,
  observationId: optional(id),
});
const offer: typeof bareOffer = (value, path) => {
  const read = bareOffer(value, path);
  if (!isWholePrice(read as Price)) throw new TypeError(`${path} should have a whole price`);
  return read;
};

const medium = exactRecord({
  mediaId: id,
  role: one(...mediaRoles),
  altText: optional(body),
  caption: optional(body),
  position: wholeNumber(),
  isPrimary: flag,
  variantIds: ids,
  viewKey: optional(short),
});

const source = exactRecord({ id, kind: one(...sourceKinds), publicUrl: link, note: body });

export type DetailedValue =
  string | number | boolean | readonly string[] | { readonly min: number; readonly max: number } | null;

const valueOfKind: Readonly<Record<(typeof attributeKinds)[number], Field<DetailedValue>>> = {
  text: body,
  number,
  boolean: flag,
  range: exactRecord({ min: number, max: number }),
  list: list(body, 200),
  date: body,
  link: written('a link', isProductLink),
};
const bareAttribute = exactRecord({
  id,
  key: title,
  label: title,
  state: one(...attributeStates),
  kind: one(...attributeKinds),
  value: ((value: unknown) => value) as Field<DetailedValue>,
  unit: optional(short),
  observationId: optional(id),
});
const attribute: typeof bareAttribute = (value, path) => {
  const read = bareAttribute(value, path);
  const isSaid = read.state === 'provided';
  return { ...read, value: isSaid ? valueOfKind[read.kind](read.value, `${path}.value`) : null };
};

const group = exactRecord({ id, title, position: wholeNumber(), attributes: list(attribute, 500) });

const highlight = exactRecord({
  id,
  title,
  description: body,
  attributeId: optional(id),
  iconKey: optional(one(...highlightIcons)),
});

const packedThing = exactRecord({
  id,
  name: title,
  quantity: measure,
  unit: optional(short),
  description: body,
  included: flag,
  mediaId: optional(id),
  variantIds: ids,
});

const condition = exactRecord({
  id,
  kind: one(...conditionKinds),
  title,
  text: body,
  publicUrl: link,
  observationId: optional(id),
  variantIds: ids,
  countryCode: optional(country),
});

const dimensions = exactRecord({
  variantId: optional(id),
  mediaId: optional(id),
  widthMm: measure,
  heightMm: measure,
  depthMm: measure,
  weightGrams: measure,
  observationId: optional(id),
});

const hotspot = exactRecord({
  id,
  mediaId: id,
  x: share,
  y: share,
  title,
  description: body,
  detailMediaId: optional(id),
});

const section = <Item>(item: Field<Item>, most: number) =>
  exactRecord({ state: one(...sectionStates), items: list(item, most) });

/** What a business says of a product beyond its first page: what one can choose, what it costs where, what it is like. */
export const structuredProductDetails = exactRecord({
  schemaVersion: one(1),
  options: list(option, 50),
  variants: list(variant, 500),
  defaultVariantId: optional(id),
  offers: list(offer, 2_000),
  mediaAssignments: list(medium, 500),
  sourceObservations: list(source, 500),
  specifications: section(group, 100),
  highlights: section(highlight, 100),
  packageContents: section(packedThing, 500),
  conditions: section(condition, 500),
  dimensions: section(dimensions, 500),
  hotspots: section(hotspot, 500),
});

export type StructuredProductDetails = ValueOf<typeof structuredProductDetails>;
export type DetailSection =
  'specifications' | 'highlights' | 'packageContents' | 'conditions' | 'dimensions' | 'hotspots';
export type ItemOf<Part extends DetailSection> = StructuredProductDetails[Part]['items'][number];
export type ProductOption = StructuredProductDetails['options'][number];
export type DetailedVariant = StructuredProductDetails['variants'][number];
export type DetailedOffer = StructuredProductDetails['offers'][number];
