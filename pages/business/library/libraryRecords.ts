import {
  exactRecord,
  flag,
  id,
  instant,
  label,
  list,
  one,
  optional,
  record,
  text,
  type ValueOf,
  wholeNumber,
} from '#core/values/replyFields.ts';
import { lookFields, slug } from '../product/publishedProduct.ts';

/** Which product somebody means, as it is on show. */
export const productLibraryTargetRef = exactRecord({
  kind: one('product'),
  productId: id,
  revisionId: optional(id),
  variantId: optional(id),
});

/** A library as one answer knows it. */
export const productLibraryContext = record({
  schemaVersion: one(1),
  subjectId: id,
  sessionId: id,
  expiresAt: instant,
  libraryVersion: wholeNumber(),
  allSavedCount: wholeNumber(),
  target: optional(
    record({
      productId: id,
      requestedRevisionId: optional(id),
      requestedVariantId: optional(id),
      saved: flag,
      availability: one('available', 'revision_changed', 'unavailable'),
    }),
  ),
});

/** Some backends say nothing of how it looks, for whom it is and what it costs. */
const libraryProductSummary = record({
  productId: id,
  revisionId: id,
  businessSlug: slug,
  slug,
  name: text(240),
  shortDescription: text(500),
  businessDisplayName: optional(text(240)),
  variantTitle: optional(text(240)),
  ...lookFields,
});

const savedProduct = record({
  savedId: id,
  productId: id,
  savedAt: instant,
  currentProduct: optional(libraryProductSummary),
  savedSelection: record({ revisionId: id, variantId: optional(id) }),
});

const collection = record({ id, name: label(80), itemCount: wholeNumber(), selected: flag });

const cursor = optional(text(2_048));
export const collectionPage = record({
  context: productLibraryContext,
  items: list(collection, 100),
  nextCursor: cursor,
});
export const savedPage = record({
  context: productLibraryContext,
  items: list(savedProduct, 100),
  nextCursor: cursor,
  collectionId: optional(id),
});
export const productLibraryWriteResult = record({
  context: productLibraryContext,
  requestId: id,
  replayed: flag,
  affectedCollectionId: optional(id),
});

export type ProductLibraryTargetRef = ValueOf<typeof productLibraryTargetRef>;
export type ProductLibraryContext = ValueOf<typeof productLibraryContext>;
export type ProductLibraryWriteResult = ValueOf<typeof productLibraryWriteResult>;
export type SavedProduct = ValueOf<typeof savedProduct>;
export type ProductCollection = ValueOf<typeof collection>;
