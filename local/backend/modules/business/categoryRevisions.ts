import { productPublishers } from '#business/products/productRoles.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, text, uuid } from '../../core/schema.ts';
import {
  business_category_publications,
  business_category_revisions,
  type CategoryRevision,
  draftCategories,
  findPublication,
  hashOfCategoryRevision,
} from './categories.ts';
import { admitEditor, ofBusiness } from './productDrafts.ts';
import { answerPerson, digestOf } from './replies.ts';
import { forgetReviews } from './reviewNews.ts';
import { writeOnce } from './writeOnce.ts';

export const categorySource = 'businessProfileTaxonomy';
const mostShown = 25;

type Arranged = Pick<CategoryRevision, 'organization_id' | 'categories'> & { readonly version: number };

export const describeArrangement = ({ organization_id: organizationId, version, categories }: Arranged) => ({
  schemaVersion: 1,
  organizationId,
  sourceDraftVersion: String(version),
  sourceDraftDigest: digestOf([organizationId, version, categories]),
  categories: categories.map((one, displayRank) => ({ ...one, displayRank })),
});

/** As it was when it was handed in. */
export const describeSnapshot = ({ draft_version: version, ...revision }: CategoryRevision) =>
  describeArrangement({ ...revision, version });

export function describeCategoryRevision(revision: CategoryRevision) {
  const { sourceDraftVersion, sourceDraftDigest } = describeSnapshot(revision);
  return {
    revisionId: revision.id,
    snapshotHash: hashOfCategoryRevision(revision),
    version: String(revision.number),
    sourceDraftVersion,
    sourceDraftDigest,
    status: revision.state,
    submittedAt: revision.created_at,
    decisionReason: revision.decision_reason,
  };
}

/** Whether the business hasn't changed anything since. */
export const isStillMeant = (db: Database, { organization_id, draft_version }: CategoryRevision): boolean =>
  draftCategories(db, organization_id).version === draft_version;

/** The newest first. */
const listRevisions = (db: Database, organization_id: string) =>
  db(business_category_revisions).where({ organization_id }).reverse();

/** What was sent back may be handed in again as it is: it can have been about a product. */
function canSubmit(db: Database, organization_id: string): boolean {
  const [latest] = listRevisions(db, organization_id);
  const isKnown = latest && latest.state !== 'rejected' && isStillMeant(db, latest);
  return draftCategories(db, organization_id).version > 0 && !isKnown;
}

export const get_business_profile_taxonomy_editor_v1 = rpc(ofBusiness, (ctx, args) => {
  const role = admitEditor(ctx, args);
  const { db } = ctx;
  const { target_organization_id: organizationId } = args;
  return answerPerson(ctx, categorySource, {
    kind: 'profile_taxonomy_editor',
    organizationId,
    draft: describeArrangement(draftCategories(db, organizationId)),
    revisions: listRevisions(db, organizationId).slice(0, mostShown).map(describeCategoryRevision),
    publication: findPublication(db, organizationId)?.reference ?? null,
    can: { submit: canSubmit(db, organizationId), publish: productPublishers.some(one => one === role) },
  });
});

export const submit_business_profile_taxonomy_v1 = rpc(
  {
    ...ofBusiness,
    target_expected_draft_version: text,
    target_expected_draft_digest: text,
    target_request_id: uuid,
  },
  (ctx, args) => {
    admitEditor(ctx, args);
    const { db } = ctx;
    const { target_organization_id: organization_id, target_request_id: requestId } = args;
    const applied = writeOnce(ctx, args, () => {
      const draft = draftCategories(db, organization_id);
      const { sourceDraftVersion, sourceDraftDigest } = describeArrangement(draft);
      const isSeen =
        sourceDraftVersion === args.target_expected_draft_version &&
        sourceDraftDigest === args.target_expected_draft_digest;
      if (!isSeen || !canSubmit(db, organization_id)) fail('VERSION_CONFLICT', '40001');
      forgetReviews(db, 'category', organization_id);
      const revision = db(business_category_revisions).insert({
        organization_id,
        categories: draft.categories,
        draft_version: draft.version,
        number: listRevisions(db, organization_id).length + 1,
      });
      return {
        organizationId: organization_id,
        requestId,
        revisionId: revision.id,
        submittedAt: revision.created_at,
        snapshotHash: hashOfCategoryRevision(revision),
        revisionVersion: String(revision.number),
        sourceDraftVersion,
        sourceDraftDigest,
      };
    });
    const revision = db(business_category_revisions).need(applied.revisionId);
    return answerPerson(ctx, categorySource, {
      kind: 'profile_taxonomy_submit_receipt',
      applied,
      current: {
        revisionStatus: revision.state,
        sourceDraftMatches: isStillMeant(db, revision),
        publication: findPublication(db, organization_id)?.reference ?? null,
      },
    });
  },
);

export const publish_business_profile_taxonomy_v1 = rpc(
  {
    ...ofBusiness,
    target_revision_id: uuid,
    target_expected_snapshot_hash: text,
    target_expected_publication_version: text,
    target_request_id: uuid,
  },
  (ctx, args) => {
    admitEditor(ctx, args, productPublishers);
    const { db } = ctx;
    const { target_organization_id: organization_id, target_request_id: requestId } = args;
    const applied = writeOnce(ctx, args, () => {
      const revision = db(business_category_revisions).find({ id: args.target_revision_id, organization_id });
      if (!revision || hashOfCategoryRevision(revision) !== args.target_expected_snapshot_hash)
        return fail('VALIDATION_ERROR');
      if (revision.state !== 'approved' || !isStillMeant(db, revision)) fail('REVIEW_REQUIRED');
      const version = db(business_category_publications).get(organization_id)?.version ?? 0;
      if (args.target_expected_publication_version !== String(version)) fail('VERSION_CONFLICT', '40001');
      const publication = { revision_id: revision.id, version: version + 1, published_at: currentTime() };
      db(business_category_publications).upsert({ organization_id, ...publication });
      forgetReviews(db, 'category', organization_id);
      return { organizationId: organization_id, requestId, ...findPublication(db, organization_id)!.reference };
    });
    const current = findPublication(db, organization_id)!.reference;
    return answerPerson(ctx, categorySource, { kind: 'profile_taxonomy_publish_receipt', applied, current });
  },
);
