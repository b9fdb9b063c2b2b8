import { type ArrangedCategory, categoryStates } from '#business/categories/categoryRecords.ts';
import type { Database } from '../../core/database.ts';
import { id, int, json, now, oneOf, type Row, table, text, uuid } from '../../core/schema.ts';
import { digestOf } from './replies.ts';

/** All categories of a business, in their order. */
export type Categories = readonly ArrangedCategory[];

const organization_id = uuid.refs('business_profiles', 'cascade');

/** How a business would like to sort its products. Only those who write them see it. */
export const business_category_drafts = table({
  organization_id: organization_id.pk,
  /** Rises with every change. */
  version: int.default(0),
  categories: json<Categories>().default(() => []),
});

/** What was handed in to be looked at, as it was. */
export const business_category_revisions = table({
  id,
  organization_id,
  number: int.default(1),
  /** Of the draft that it was made of. */
  draft_version: int.default(1),
  categories: json<Categories>(),
  state: oneOf(...categoryStates).default('submitted'),
  /** What its business is told of the decision. */
  decision_reason: text.null,
  created_at: now,
});
export type CategoryRevision = Row<typeof business_category_revisions>;

/** What everybody sees. */
export const business_category_publications = table({
  organization_id: organization_id.pk,
  revision_id: uuid.refs('business_category_revisions', 'cascade'),
  /** How often something was published. */
  version: int.default(1),
  published_at: now,
});

export const draftCategories = (db: Database, organization_id: string) =>
  db(business_category_drafts).get(organization_id) ?? { organization_id, version: 0, categories: [] };

export const hashOfCategoryRevision = ({ id, categories }: CategoryRevision): string => digestOf([id, categories]);

/** The categories that everybody sees. Undefined while a business has published none. */
export function findPublication(db: Database, organization_id: string) {
  const publication = db(business_category_publications).get(organization_id);
  if (!publication) return undefined;
  const revision = db(business_category_revisions).need(publication.revision_id);
  return {
    categories: revision.categories,
    reference: {
      revisionId: revision.id,
      snapshotHash: hashOfCategoryRevision(revision),
      publicationVersion: String(publication.version),
      publishedAt: publication.published_at,
    },
  };
}
