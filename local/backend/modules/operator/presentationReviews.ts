import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, fail, id, int, now, oneOf, table, text, time, uuid } from '../../core/schema.ts';
import { business_profiles } from '../business/businesses.ts';
import {
  business_presentation_revisions,
  findShownProducts,
  hashOfPresentation,
  type PresentationRevision,
} from '../business/presentations.ts';
import { answerPerson, digestOf } from '../business/replies.ts';
import { tellEditors } from '../business/reviewNews.ts';
import { refuseOwnBusiness } from '../business/teams.ts';
import { operator_audit, requireOperator } from './operators.ts';

const decisions = ['approved', 'rejected'] as const;

/** What operators have decided about how businesses present themselves. */
export const business_presentation_reviews = table(
  {
    id,
    reviewer_id: uuid,
    request_id: uuid,
    revision_id: uuid.refs('business_presentation_revisions', 'cascade'),
    decision: oneOf(...decisions),
    reason: text,
    context_digest: text,
    created_at: now,
  },
  { unique: [['reviewer_id', 'request_id']] },
);

/** When operators have last looked at what they are to decide about. */
export const business_presentation_looks = table({
  reviewer_id: uuid.pk,
  revision_id: uuid.pk.refs('business_presentation_revisions', 'cascade'),
  seen_at: time,
});

/** In milliseconds: how long ago an operator may have looked. */
const memory = 30_000;

/** Procedures for operators name nobody: the sign-in that asks is the one that counts. */
const answer = <Data>(ctx: Ctx, data: Data) => {
  const { source: _, ...reply } = answerPerson(ctx, '', data);
  return reply;
};

const identify = (revision: PresentationRevision) => ({
  organizationId: revision.organization_id,
  revisionId: revision.id,
  snapshotHash: hashOfPresentation(revision),
});

/** With the products that it shows; nobody can judge it when one of them is gone. */
function open(db: Ctx['db'], revision: PresentationRevision) {
  const business = db(business_profiles).need(revision.organization_id);
  const products = findShownProducts(db, business, revision.content);
  const canReview = revision.status === 'submitted' && products !== undefined;
  const contextDigest = digestOf([identify(revision), revision.status, products]);
  return { business, products: products ?? [], canReview, contextDigest };
}

export const list_root_business_profile_presentation_queue_v1 = rpc({ target_limit: int }, (ctx, { target_limit }) => {
  const { db, me } = ctx;
  requireOperator(db, me, 'products.review');
  if (target_limit < 1 || target_limit > 100) fail('INVALID_INPUT');
  const waiting = db(business_presentation_revisions)
    .where({ status: 'submitted' })
    .map(revision => {
      const { display_name: organizationLabel } = db(business_profiles).need(revision.organization_id);
      const { version, status, submitted_at: submittedAt } = revision;
      return { ...identify(revision), organizationLabel, version, status, submittedAt };
    });
  return answer(ctx, { items: waiting.slice(0, target_limit), total: waiting.length });
});

const ofRevision = {
  target_organization_id: uuid,
  target_revision_id: uuid,
  target_expected_snapshot_hash: text,
};

interface RevisionArgs {
  readonly target_organization_id: string;
  readonly target_revision_id: string;
  readonly target_expected_snapshot_hash: string;
}

function findRevision({ db, me }: Ctx, args: RevisionArgs): PresentationRevision {
  requireOperator(db, me, 'products.review');
  const { target_revision_id, target_organization_id: organization_id } = args;
  const revision = db(business_presentation_revisions).find({ id: target_revision_id, organization_id });
  return revision && hashOfPresentation(revision) === args.target_expected_snapshot_hash
    ? revision
    : fail('VERSION_CONFLICT');
}

export const get_root_business_profile_presentation_context_v1 = rpc(ofRevision, (ctx, args) => {
  const { db, me: reviewer_id } = ctx;
  const revision = findRevision(ctx, args);
  const { business, products, canReview, contextDigest } = open(db, revision);
  db(business_presentation_looks).upsert({ reviewer_id, revision_id: revision.id, seen_at: currentTime() });
  return answer(ctx, {
    ...identify(revision),
    businessSlug: business.slug,
    organizationLabel: business.display_name,
    version: revision.version,
    status: revision.status,
    submittedAt: revision.submitted_at,
    content: revision.content,
    referencedProducts: products,
    contextDigest,
    canReview,
  });
});

/** One decision about how a business wants to present itself. Its team reads the reason. */
export const review_root_business_profile_presentation_v1 = rpc(
  {
    ...ofRevision,
    target_decision: oneOf(...decisions),
    target_reason: text,
    target_expected_context_digest: text,
    target_request_id: uuid,
  },
  (ctx, args) => {
    const { db, me: reviewer_id } = ctx;
    const { target_decision: decision, target_reason: reason, target_request_id: request_id } = args;
    const revision = findRevision(ctx, args);
    const wish = { decision, reason, context_digest: args.target_expected_context_digest, revision_id: revision.id };
    const known = db(business_presentation_reviews).find({ reviewer_id, request_id });
    if (known && !db(business_presentation_reviews).has({ id: known.id, ...wish })) fail('REQUEST_CONFLICT');
    const review = known ?? decide();
    const current = db(business_presentation_revisions).need(revision.id);
    return answer(ctx, {
      applied: {
        ...identify(revision),
        requestId: request_id,
        decisionId: review.id,
        decision,
        contextDigest: review.context_digest,
        createdAt: review.created_at,
      },
      currentStatus: current.status,
      currentContextDigest: open(db, current).contextDigest,
    });

    function decide() {
      refuseOwnBusiness(ctx, revision.organization_id);
      if (!reason.trim() || Array.from(reason).length > 1_000) fail('INVALID_INPUT');
      if (revision.status !== 'submitted') fail('VERSION_CONFLICT');
      const { business, canReview, contextDigest } = open(db, revision);
      const look = db(business_presentation_looks).find({ reviewer_id, revision_id: revision.id });
      const hasLooked = look !== undefined && Date.parse(look.seen_at) > Date.now() - memory;
      if (!canReview || !hasLooked || contextDigest !== wish.context_digest) fail('CONTEXT_STALE');
      db(business_presentation_revisions).update({ id: revision.id }, { status: decision, decision_reason: reason });
      const { organization_id, display_name: title } = business;
      tellEditors(db, { subject: 'profile', resource_id: organization_id, organization_id, title, decision });
      db(operator_audit).insert({
        actor_id: reviewer_id,
        action_type: `profiles.presentation.${decision}`,
        correlation_id: request_id,
        target_type: 'business_profile',
        target_id: organization_id,
      });
      return db(business_presentation_reviews).insert({ reviewer_id, request_id, ...wish });
    }
  },
);
