import { normalizeModerationReason } from '#operator/reports/decisionReason.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { fail, int, oneOf, text, uuid } from '../../core/schema.ts';
import { operator_audit, requireOperator } from '../operator/operators.ts';
import { business_profiles, findPublicBusiness } from './businesses.ts';
import { business_category_revisions, type CategoryRevision, hashOfCategoryRevision } from './categories.ts';
import { categorySource, describeCategoryRevision, describeSnapshot, isStillMeant } from './categoryRevisions.ts';
import { describeProduct, listPublicProducts } from './products.ts';
import { answerPerson, digestOf } from './replies.ts';
import { tellEditors } from './reviewNews.ts';
import { asked, checkSession, refuseOwnBusiness } from './teams.ts';
import { writeOnce } from './writeOnce.ts';

type Asked = Parameters<typeof checkSession>[1];

function admitReviewer(ctx: Ctx, args: Asked): void {
  checkSession(ctx, args);
  requireOperator(ctx.db, ctx.me, 'products.review');
}

/** What waits for a decision, the newest first. What its business has changed since doesn't wait any more. */
export const list_root_business_profile_taxonomy_queue_v1 = rpc({ ...asked, target_limit: int }, (ctx, args) => {
  admitReviewer(ctx, args);
  const { db } = ctx;
  const { target_limit: limit } = args;
  if (limit < 1 || limit > 50) fail('VALIDATION_ERROR');
  const waiting = db(business_category_revisions)
    .where({ state: 'submitted' })
    .filter(revision => isStillMeant(db, revision))
    .reverse();
  const items = waiting.slice(0, limit).map(revision => {
    const { decisionReason: _, sourceDraftDigest: __, ...described } = describeCategoryRevision(revision);
    return { ...nameBusiness(ctx, revision), ...described };
  });
  return answerPerson(ctx, categorySource, {
    kind: 'profile_taxonomy_review_queue',
    limit,
    items,
    total: String(waiting.length),
  });
});

function nameBusiness({ db }: Ctx, { organization_id: organizationId }: CategoryRevision) {
  const { slug, display_name } = db(business_profiles).need(organizationId);
  return { organizationId, businessSlug: slug, businessDisplayName: display_name };
}

const ofRevision = {
  ...asked,
  target_organization_id: uuid,
  target_revision_id: uuid,
  target_expected_snapshot_hash: text,
};

interface RevisionArgs extends Asked {
  readonly target_organization_id: string;
  readonly target_revision_id: string;
  readonly target_expected_snapshot_hash: string;
}

function openRevision(ctx: Ctx, args: RevisionArgs): CategoryRevision {
  admitReviewer(ctx, args);
  const { target_revision_id: id, target_organization_id: organization_id } = args;
  const revision = ctx.db(business_category_revisions).find({ id, organization_id });
  return revision && hashOfCategoryRevision(revision) === args.target_expected_snapshot_hash
    ? revision
    : fail('CONTEXT_STALE');
}

/** What an operator sees before deciding. */
function describeReview(ctx: Ctx, revision: CategoryRevision) {
  const { db } = ctx;
  const business = findPublicBusiness(db, { organization_id: revision.organization_id });
  const shown = business ? listPublicProducts(db, business) : [];
  const productIds = revision.categories.flatMap(one => one.productIds).sort();
  const sourceDraftMatches = isStillMeant(db, revision);
  const seen = {
    ...nameBusiness(ctx, revision),
    revision: describeCategoryRevision(revision),
    snapshot: describeSnapshot(revision),
    sourceDraftMatches,
    referencedProducts: productIds.map(productId => {
      const found = shown.find(({ product }) => product.id === productId);
      if (!business || !found) return { productId, state: 'not_public', card: null };
      return { productId, state: 'current_public', card: describeProduct(db, business, found, null) };
    }),
    canReview: revision.state === 'submitted' && sourceDraftMatches,
  };
  return { ...seen, contextDigest: digestOf(seen) };
}

export const get_root_business_profile_taxonomy_context_v1 = rpc(ofRevision, (ctx, args) =>
  answerPerson(ctx, categorySource, {
    kind: 'profile_taxonomy_review_context',
    ...describeReview(ctx, openRevision(ctx, args)),
  }),
);

/** One decision about what a business has handed in. The business reads the reason. */
export const review_root_business_profile_taxonomy_v1 = rpc(
  {
    ...ofRevision,
    target_decision: oneOf('approved', 'rejected'),
    target_reason: text,
    target_expected_context_digest: text,
    target_request_id: uuid,
  },
  (ctx, args) => {
    const { db, me } = ctx;
    const revision = openRevision(ctx, args);
    const { target_decision: decision, target_request_id: requestId } = args;
    const applied = writeOnce(ctx, args, () => {
      refuseOwnBusiness(ctx, revision.organization_id);
      const { contextDigest, canReview, organizationId, businessDisplayName } = describeReview(ctx, revision);
      if (contextDigest !== args.target_expected_context_digest || !canReview) fail('CONTEXT_STALE');
      const decision_reason = normalizeModerationReason(args.target_reason) ?? fail('VALIDATION_ERROR');
      db(business_category_revisions).update({ id: revision.id }, { state: decision, decision_reason });
      tellEditors(db, {
        subject: 'category',
        resource_id: organizationId,
        organization_id: organizationId,
        decision,
        title: businessDisplayName,
      });
      const { id: decisionId, created_at: createdAt } = db(operator_audit).insert({
        actor_id: me,
        action_type: `categories.revision.${decision}`,
        correlation_id: requestId,
        target_type: 'business',
        target_id: organizationId,
      });
      return {
        organizationId,
        requestId,
        revisionId: revision.id,
        decisionId,
        decision,
        contextDigest,
        createdAt,
        snapshotHash: hashOfCategoryRevision(revision),
      };
    });
    const { contextDigest, sourceDraftMatches } = describeReview(
      ctx,
      db(business_category_revisions).need(revision.id),
    );
    return answerPerson(ctx, categorySource, {
      kind: 'profile_taxonomy_review_receipt',
      applied,
      current: { revisionStatus: applied.decision, sourceDraftMatches, contextDigest },
    });
  },
);
