import { id, one, optional, record, type ValueOf, written } from '../contract/fields.ts';

/** A product as somebody saw it when they shared it. */
export const productTarget = record({
  ...{ schemaVersion: one(1), kind: one('product'), productId: id, revisionId: id, variantId: optional(id) },
  countryCode: optional(written('a country', value => /^[A-Z]{2}$/.test(value))),
});
export type ProductTarget = ValueOf<typeof productTarget>;

export const isSameTarget = (one: ProductTarget, other: ProductTarget): boolean =>
  one.productId === other.productId &&
  one.revisionId === other.revisionId &&
  one.variantId === other.variantId &&
  one.countryCode === other.countryCode;
