/*
 * Lets operators work through reports about products: a queue of cases, one case with its intakes,
 * and the decision about it. A report is the case, and its intakes are the single complaints
 * gathered under it. The context read hands out a case version and a digest; the decision must
 * bring both back and is refused if either no longer fits. After a decision the case is read again
 * for the receipt.
 */
import { caseStatuses } from '#operator/reports/caseRecords.ts';
import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { fail, int, oneOf, type Row, text, uuid } from '../../core/schema.ts';
import { business_product_report_intakes, business_product_reports } from '../business/productReports.ts';
import { business_products } from '../business/products.ts';
import { answerPerson, digestOf } from '../business/replies.ts';
import { asked, refuseOwnBusiness } from '../business/teams.ts';
import {
  admitReviewer,
  cutCases,
  decidedStatus,
  decideOnce,
  deciding,
  describeChoice,
  describeReported,
  moveCase,
  operationOf,
} from './reportedCases.ts';

const source = 'businessProductReportReview';
type Report = Row<typeof business_product_reports>;

/**
 * The order of these rows matters: the first gives a case its reason and the last its latest time.
 * A report needs at least one intake, or describing it throws.
 */
const intakesOf = (db: Database, { id: report_id }: Pick<Report, 'id'>) =>
  db(business_product_report_intakes).where({ report_id });

const describeState = (db: Database, report: Report) => {
  const intakes = intakesOf(db, report);
  return {
    status: report.status,
    caseVersion: String(report.case_version),
    resolvedAt: report.resolved_at,
    intakeCount: String(intakes.length),
    latestIntakeAt: intakes.at(-1)!.created_at,
  };
};

const describeCase = (db: Database, report: Report) => ({
  reportId: report.id,
  productId: report.product_id,
  createdAt: report.created_at,
  reason: intakesOf(db, report)[0]!.reason,
  ...describeState(db, report),
  ...beyond({ product: describeReported(db, report.product_id) }),
});

/**
 * Built from the intake ids alone, so one more intake changes it while a new status doesn't.
 */
const snapshotOf = (db: Database, report: Report) => digestOf(intakesOf(db, report).map(({ id }) => id));
/**
 * Adds the status and version to the intakes, so a change to any of them makes a digest read
 * earlier stale.
 */
const contextOf = (db: Database, report: Report) =>
  digestOf([report.id, report.status, report.case_version, snapshotOf(db, report)]);

const page = { ...asked, target_cursor: text.null, target_limit: int, target_product_id: uuid.null };

export const list_root_business_product_report_reviews_v1 = rpc(
  { ...page, target_status: oneOf(...caseStatuses).null },
  (ctx, args) => {
    admitReviewer(ctx, args);
    const { db } = ctx;
    const { target_product_id: productId, target_status: status } = args;
    // A filter that is null spreads to nothing, so leaving out both gives the cases of all
    // products in every status.
    const wanted = db(business_product_reports).where({
      ...(productId && { product_id: productId }),
      ...(status && { status }),
    });
    const { items, page, until } = cutCases(ctx, args, ['products', productId, status], wanted);
    const found = items.map(report => describeCase(db, report));
    const data = { kind: 'product_report_review_queue', productId, status, ...page, items: found };
    return answerPerson(ctx, source, data, until);
  },
);

export const get_root_business_product_report_review_context_v1 = rpc(
  { ...page, target_report_id: uuid },
  (ctx, args) => {
    admitReviewer(ctx, args);
    const { db } = ctx;
    const { target_product_id: productId } = args;
    const report = db(business_product_reports).get(args.target_report_id);
    // A report of another product than the one asked for fails just like a report that doesn't
    // exist.
    if (!report || (productId && report.product_id !== productId)) return fail('CASE_UNAVAILABLE');
    // The pages here run over the intakes of one case. The digests below still cover all its
    // intakes, not just those on the page.
    const { items, page, until } = cutCases(ctx, args, ['product', report.id], intakesOf(db, report));
    const { organization_id: organizationId } = db(business_products).need(report.product_id);
    const data = {
      kind: 'product_report_review_context',
      contract: 'business_product_report_review_v1',
      productId,
      ...page,
      case: { ...describeCase(db, report), organizationId },
      intakes: items.map(({ id: intakeId, target, reason, details, context_digest: contextDigest, created_at }) => ({
        intakeId,
        target,
        reason,
        details,
        contextDigest,
        createdAt: created_at,
      })),
      contextDigest: contextOf(db, report),
      intakeSnapshotDigest: snapshotOf(db, report),
      ...describeChoice(report.status),
    };
    return answerPerson(ctx, source, data, until);
  },
);

export const review_root_business_product_case_v1 = rpc({ ...deciding, target_status: decidedStatus }, (ctx, args) => {
  const { db } = ctx;
  const { target_report_id: id, target_status: wanted } = args;
  const applied = decideOnce(ctx, args, 'product_report', operationOf[wanted], at => {
    const report = db(business_product_reports).get(id) ?? fail('CASE_UNAVAILABLE');
    refuseOwnBusiness(ctx, db(business_products).need(report.product_id).organization_id);
    // The version reaches operators as a string, so it is compared as one: a stored 3 must come
    // back as '3'.
    if (String(report.case_version) !== args.target_expected_case_version) fail('CASE_VERSION_CONFLICT');
    const moved = moveCase(report, wanted, at);
    // This has to come before the update, since status and version are part of the digest and
    // would no longer match afterwards. It also catches an intake that was added while the version
    // stayed the same.
    if (contextOf(db, report) !== args.target_expected_context_digest) fail('CONTEXT_STALE');
    db(business_product_reports).update({ id }, moved);
    return {
      productId: report.product_id,
      intakeSnapshotDigest: snapshotOf(db, report),
      before: { status: report.status, caseVersion: String(report.case_version) },
      after: { status: wanted, caseVersion: String(moved.case_version) },
    };
  });
  // Read after the decision, so `current` shows the case as it is stored now, beside what
  // `decideOnce` returned as applied.
  const current = describeState(db, db(business_product_reports).need(id));
  return answerPerson(ctx, source, { kind: 'product_report_review_receipt', applied, current });
});
