import { type CaseStatus, type DecidedStatus, decidedStatuses } from '#operator/reports/caseRecords.ts';
import { longestReason, normalizeModerationReason } from '#operator/reports/decisionReason.ts';
import type { Database } from '../../core/database.ts';
import type { Ctx } from '../../core/module.ts';
import { currentTime, fail, id, json, now, oneOf, table, text, uuid } from '../../core/schema.ts';
import { business_profiles } from '../business/businesses.ts';
import { compareAge } from '../business/discussions.ts';
import { findPublicProduct } from '../business/findPublicProduct.ts';
import { business_product_revisions, business_products } from '../business/products.ts';
import { untilSoon } from '../business/replies.ts';
import { asked, checkSession } from '../business/teams.ts';
import { findTicket, issueTicket } from '../business/tickets.ts';
import { operator_audit, requireOperator } from './operators.ts';

const operation = oneOf('triage', 'resolve', 'dismiss', 'hide', 'restore');
type Operation = ReturnType<(typeof operation)['parse']>;

/** What operators have decided about what people report, and why. The same request is one decision. */
export const operator_case_decisions = table(
  {
    id,
    actor_id: uuid.refs('profiles', 'cascade'),
    request_id: uuid,
    wish: text,
    report_id: uuid,
    operation,
    reason: text,
    applied: json<object>(),
    created_at: now,
  },
  { unique: [['actor_id', 'request_id']] },
);

type Asked = Record<keyof typeof asked, string>;

export function admitReviewer(ctx: Ctx, args: Asked): void {
  checkSession(ctx, args);
  requireOperator(ctx.db, ctx.me, 'reports.review');
}

interface Row {
  readonly id: string;
  readonly created_at: string;
}

/** Some of what is the same for all who read it: `about` says what. The newest come first. */
export function cutCases<Item extends Row>(
  { db, me, session }: Ctx,
  { target_cursor: cursor, target_limit: limit }: { target_cursor: string | null; target_limit: number },
  about: unknown,
  all: readonly Item[],
) {
  if (limit < 1 || limit > 50) fail('VALIDATION_ERROR', '22023');
  const scope = ['reported', about, limit, me, session];
  const last = cursor === null ? undefined : (findTicket<Row>(db, cursor, scope) ?? fail('INVALID_CURSOR'));
  const until = Math.min(untilSoon(), last?.until ?? Number.POSITIVE_INFINITY);
  if (Date.now() >= until) fail('READ_EXPIRED');
  const rest = all
    .filter(one => !last || compareAge(one, last.details) < 0)
    .toSorted((one, other) => compareAge(other, one));
  const items = rest.slice(0, limit);
  const hasMore = rest.length > limit;
  const { created_at, id } = items.at(-1) ?? {};
  const nextCursor = hasMore ? issueTicket(db, scope, { created_at, id }, until) : null;
  return { items, until, page: { limit, hasMore, nextCursor } };
}

/** What operators read of the product. It has an address as long as everybody can see it. */
export function describeReported(db: Database, productId: string) {
  const { organization_id, slug, published_revision_id } = db(business_products).need(productId);
  const shown = published_revision_id && db(business_product_revisions).get(published_revision_id);
  const revision = shown || db(business_product_revisions).where({ product_id: productId }).at(-1);
  const business = db(business_profiles).need(organization_id);
  const isPublic = findPublicProduct(db, productId) !== undefined;
  return {
    name: revision?.content.name ?? slug,
    businessName: business.display_name,
    address: isPublic ? { businessSlug: business.slug, productSlug: slug } : null,
  };
}

const following: Readonly<Record<CaseStatus, readonly DecidedStatus[]>> = {
  open: decidedStatuses,
  triaged: ['resolved', 'dismissed'],
  resolved: [],
  dismissed: [],
};

/** What operators are told of how they can decide. */
export const describeChoice = (status: CaseStatus) => ({
  reasonInput: 'text',
  limits: { reasonMin: 1, reasonMax: longestReason },
  allowedCaseStatuses: following[status],
});

export const operationOf = { triaged: 'triage', resolved: 'resolve', dismissed: 'dismiss' } as const;

export const deciding = {
  ...asked,
  target_report_id: uuid,
  target_expected_case_version: text,
  target_expected_context_digest: text,
  target_reason: text,
  target_request_id: uuid,
};
export const decidedStatus = oneOf(...decidedStatuses);

/** The case after a decision of an operator who knows it as it is. */
export function moveCase(
  { status, case_version }: { status: CaseStatus; case_version: number },
  wanted: DecidedStatus,
  at: string,
) {
  if (!following[status].includes(wanted)) fail('CASE_TRANSITION_INVALID');
  return { status: wanted, case_version: case_version + 1, resolved_at: wanted === 'triaged' ? null : at };
}

/** Does it once, however often the request comes, and answers each time what has been done. */
export function decideOnce<Applied extends object>(
  ctx: Ctx,
  args: Asked & { target_report_id: string; target_reason: string; target_request_id: string },
  subject: 'product_report' | 'discussion_report',
  operation: Operation,
  decide: (at: string) => Applied,
) {
  admitReviewer(ctx, args);
  const { db, me: actor_id } = ctx;
  const { expected_subject_id: _, expected_session_id: __, target_request_id: request_id, ...given } = args;
  const wish = JSON.stringify([subject, operation, given]);
  const known = db(operator_case_decisions).find({ actor_id, request_id });
  if (known && known.wish !== wish) fail('IDEMPOTENCY_CONFLICT');
  const done = known ?? record();
  return {
    requestId: request_id,
    actionId: done.id,
    reportId: done.report_id,
    operation: done.operation,
    ...(done.applied as Applied),
    appliedAt: done.created_at,
  };

  function record() {
    const reason = normalizeModerationReason(args.target_reason) ?? fail('VALIDATION_ERROR', '22023');
    const created_at = currentTime();
    const report_id = args.target_report_id;
    const applied = decide(created_at);
    const decided = { actor_id, request_id, wish, report_id, operation, reason, applied, created_at };
    const { id: correlation_id } = db(operator_case_decisions).insert(decided);
    const action_type = `${subject}.${operation}`;
    db(operator_audit).insert({ actor_id, action_type, target_type: subject, target_id: report_id, correlation_id });
    return db(operator_case_decisions).need(correlation_id);
  }
}
