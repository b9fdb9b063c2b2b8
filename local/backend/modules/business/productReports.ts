import { isSameShown, type ShownProduct } from '#business/product/shownProduct.ts';
import { toReportWords } from '#business/reporting/report.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { fail, id, int, json, now, oneOf, table, text, time, uuid } from '../../core/schema.ts';
import { business_product_revisions } from './products.ts';
import { answerPerson, digestOf } from './replies.ts';
import { findShown, shownColumn } from './shownProducts.ts';
import { asked, checkSession } from './teams.ts';

/** What is wrong with a product, for those who look after the service. All who report it while that is open join it. */
export const business_product_reports = table({
  id,
  product_id: uuid.refs('business_products', 'cascade'),
  status: oneOf('open', 'triaged', 'resolved', 'dismissed').default('open'),
  /** Rises with each decision. */
  case_version: int.default(1),
  created_at: now,
  resolved_at: time.null,
});

/** What one person has said about it. */
export const business_product_report_intakes = table(
  {
    id,
    report_id: uuid.refs('business_product_reports', 'cascade'),
    reporter_id: uuid.refs('profiles', 'cascade'),
    request_id: uuid,
    target: json<ShownProduct>(),
    context_digest: text,
    reason: text,
    details: text,
    created_at: now,
  },
  { unique: [['reporter_id', 'request_id']] },
);

const source = 'businessProductReports';
const mostAtOnce = 5;
const minutes = 10;

function describe(ctx: Ctx, target: ShownProduct) {
  const { business, revision, variant } = findShown(ctx, target);
  const { name: productName } = revision.content;
  const contextDigest = digestOf([target, productName, business.display_name]);
  const all = ctx.db(business_product_revisions).where({ product_id: target.productId });
  const revisionNumber = String(all.findIndex(({ id }) => id === revision.id) + 1);
  return { target, contextDigest, productName, variantTitle: variant?.title ?? null, revisionNumber };
}

export const get_business_product_report_context_v1 = rpc({ target: shownColumn, ...asked }, (ctx, args) => {
  checkSession(ctx, args);
  return answerPerson(ctx, source, describe(ctx, args.target));
});

const report = {
  target: shownColumn,
  expected_context_digest: text,
  target_reason: text,
  target_details: text,
  target_request_id: uuid,
  ...asked,
};

export const submit_business_product_report_v1 = rpc(report, (ctx, args) => {
  checkSession(ctx, args);
  const { db, me: reporter_id } = ctx;
  const { target, expected_context_digest: context_digest, target_request_id: request_id } = args;
  const { target_reason: reason, target_details: details } = args;
  if (!toReportWords(reason, details)) fail('INVALID_INPUT', '22023');

  const tell = ({ id: intakeId, report_id: reportId }: { id: string; report_id: string }) =>
    answerPerson(ctx, source, {
      applied: { target, requestId: request_id, contextDigest: context_digest, reportId, intakeId },
      currentCase: { status: db(business_product_reports).need(reportId).status },
    });
  const earlier = db(business_product_report_intakes).find({ reporter_id, request_id });
  if (earlier) {
    const isSame =
      isSameShown(earlier.target, target) &&
      earlier.context_digest === context_digest &&
      earlier.reason === reason &&
      earlier.details === details;
    return isSame ? tell(earlier) : fail('IDEMPOTENCY_MISMATCH');
  }
  if (describe(ctx, target).contextDigest !== context_digest) fail('CONTEXT_STALE');
  const earliest = new Date(Date.now() - minutes * 60_000).toISOString();
  const recent = db(business_product_report_intakes)
    .where({ reporter_id })
    .filter(({ created_at }) => created_at > earliest);
  if (recent.length >= mostAtOnce) fail('RATE_LIMITED');
  const product_id = target.productId;
  const reports = db(business_product_reports);
  const { id: report_id } =
    reports.find(one => one.product_id === product_id && ['open', 'triaged'].includes(one.status)) ??
    reports.insert({ product_id });
  const said = { report_id, reporter_id, request_id, target, context_digest, reason, details };
  return tell(db(business_product_report_intakes).insert(said));
});
