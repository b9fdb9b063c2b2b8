import { country, exactRecord, id, one, optional, type ValueOf } from '#core/values/replyFields.ts';

/** A product just as somebody sees it, for what they do with it. */
export const shownProduct = exactRecord({
  schemaVersion: one(1),
  kind: one('product'),
  productId: id,
  revisionId: id,
  variantId: optional(id),
  countryCode: optional(country),
});
export type ShownProduct = ValueOf<typeof shownProduct>;

export const isSameShown = (one: ShownProduct, other: ShownProduct): boolean =>
  one.productId === other.productId &&
  one.revisionId === other.revisionId &&
  one.variantId === other.variantId &&
  one.countryCode === other.countryCode;
