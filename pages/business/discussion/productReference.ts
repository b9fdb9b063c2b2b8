import { exactRecord, id, one, optional, type ValueOf, written } from '../contract/fields.ts';

/** A product as somebody has it before them: which state of it, in which variant and for which country. */
export const productReference = exactRecord({
  ...{ schemaVersion: one(1), kind: one('product'), productId: id, revisionId: id, variantId: optional(id) },
  countryCode: optional(written('a country', value => /^[A-Z]{2}$/.test(value))),
});

export type ProductReference = ValueOf<typeof productReference>;
