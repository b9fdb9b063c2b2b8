import {
  digest,
  fitting,
  id,
  instant,
  label,
  list,
  one,
  optional,
  type RecordOf,
  record,
  text,
  type ValueOf,
  version,
  wholeNumber,
} from '#core/values/replyFields.ts';
import { slug } from '../product/publishedProduct.ts';

export const mostCategories = 7;
/** Products in one category. */
export const mostProducts = 6;
/** In characters, as people count them. */
export const longestLabel = 160;

export const longestSlug = 128;
export const isSlug = (value: string): boolean => /^[a-z\d][a-z\d_-]*$/.test(value);
/** In characters, as people count them. */
export const longestDeclaration = 2_000;

const slotNumber = wholeNumber(1, mostCategories);
const products = list(id, mostProducts);
const named = { categoryId: id, label: label(longestLabel), slug };

/** The categories of a business as its team arranges them. */
export const categoryDraft = record({
  organizationId: id,
  version,
  /** Each holds one category, wherever that stands in their order. */
  slots: list(record({ slotNumber, currentCategoryId: optional(id) }), mostCategories),
  categories: list(
    record({
      ...named,
      draftProductIds: products,
      publishedProductIds: products,
      /** Everybody finds a product here until the next publication, so it needs its place until then. */
      assignedTotal: wholeNumber(0, mostProducts),
    }),
    mostCategories,
  ),
});
export type CategoryDraft = ValueOf<typeof categoryDraft>;
export type DraftCategory = CategoryDraft['categories'][number];

/** What is done to a draft, one step at a time. */
export type CategoryChange =
  | {
      readonly kind: 'create_category';
      readonly slotNumber: number;
      readonly newCategoryId: string;
      readonly label: string;
      readonly slug: string;
    }
  | {
      readonly kind: 'update_category';
      readonly categoryId: string;
      readonly label: string;
      readonly slug: string;
    }
  | { readonly kind: 'archive_category'; readonly categoryId: string }
  | { readonly kind: 'assign_product' | 'unassign_product'; readonly categoryId: string; readonly productId: string }
  | { readonly kind: 'order_categories'; readonly categoryIds: readonly string[] };

const category = { ...named, slotNumber, productIds: products };
export type ArrangedCategory = RecordOf<typeof category>;

/** Their place in the list is said once more. */
const ranked = record({ ...category, displayRank: wholeNumber(0, mostCategories - 1) });
const areDifferent = (values: readonly unknown[]): boolean => new Set(values).size === values.length;

const source = { sourceDraftVersion: version, sourceDraftDigest: digest };
/** All categories in their order, as they were or would be handed in. */
export const arrangement = fitting(
  record({ organizationId: id, ...source, categories: list(ranked, mostCategories) }),
  'an arrangement without contradictions',
  ({ categories }) =>
    categories.every(({ displayRank }, place) => displayRank === place) &&
    [
      categories.map(one => one.categoryId),
      categories.map(one => one.slotNumber),
      categories.map(one => one.slug),
      categories.flatMap(one => one.productIds),
    ].every(areDifferent),
);

export const categoryStates = ['submitted', 'approved', 'rejected'] as const;
export type CategoryState = (typeof categoryStates)[number];

export const categoryRevision = record({
  revisionId: id,
  snapshotHash: digest,
  version,
  ...source,
  status: one(...categoryStates),
  submittedAt: instant,
  decisionReason: optional(text(2_000)),
});
export type CategoryRevision = ValueOf<typeof categoryRevision>;
