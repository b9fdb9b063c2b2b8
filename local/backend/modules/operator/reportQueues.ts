import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { fail, int, json, type Row, text, uuid } from '../../core/schema.ts';
import {
  business_product_discussion_report_intakes,
  business_product_discussion_reports,
} from '../business/discussionReports.ts';
import { business_product_discussion_entries, compareAge } from '../business/discussions.ts';
import { business_product_report_intakes, business_product_reports } from '../business/productReports.ts';
import { business_products } from '../business/products.ts';
import { answerPerson } from '../business/replies.ts';
import { asked, checkSession } from '../business/teams.ts';
import { requireOperator } from './operators.ts';
import { cutCases } from './reportedCases.ts';

/** For operators who look reports up and needn't decide about them. */
function admitReader(ctx: Ctx, args: Parameters<typeof checkSession>[1]): void {
  checkSession(ctx, args);
  requireOperator(ctx.db, ctx.me, 'reports.read');
}

const stateOf = ({
  status,
  created_at,
  resolved_at,
}: Pick<ProductReport, 'status' | 'created_at' | 'resolved_at'>) => ({
  status,
  createdAt: created_at,
  resolvedAt: resolved_at,
});
const sizeOf = (intakes: readonly { readonly created_at: string }[]) => ({
  intakeCount: String(intakes.length),
  latestIntakeAt: intakes.at(-1)?.created_at,
});

const productReports = 'businessProductReports';
type ProductReport = Row<typeof business_product_reports>;

const intakesOf = (db: Database, { id: report_id }: ProductReport) =>
  db(business_product_report_intakes).where({ report_id });

const describeProductReport = (db: Database, report: ProductReport) => ({
  reportId: report.id,
  productId: report.product_id,
  reason: intakesOf(db, report)[0]?.reason ?? '',
  ...stateOf(report),
});

interface Position {
  readonly kind: 'cases' | 'intakes';
  readonly productId: string | null;
  readonly reportId: string | null;
  readonly subjectId: string;
  readonly sessionId: string | null;
  readonly id: string;
  readonly createdAt: string;
}

/** Some rows, the newest first, and behind which the next come. The reader sends that back as it is. */
function cutFrom<Item extends Pick<Row<typeof business_product_reports>, 'id' | 'created_at'>>(
  { me: subjectId, session: sessionId }: Ctx,
  { target_cursor: last, target_limit: limit }: { target_cursor: Position | null; target_limit: number },
  about: Pick<Position, 'kind' | 'productId' | 'reportId'>,
  all: readonly Item[],
) {
  if (limit < 1 || limit > 50) fail('VALIDATION_ERROR', '22023');
  const scope = { ...about, subjectId, sessionId };
  const isForeign = Object.entries(scope).some(([name, value]) => last && last[name as keyof Position] !== value);
  if (isForeign) fail('INVALID_CURSOR');
  const rest = all
    .filter(one => !last || compareAge(one, { id: last.id, created_at: last.createdAt }) < 0)
    .toSorted((one, other) => compareAge(other, one));
  const items = rest.slice(0, limit);
  const end = rest.length > limit ? items.at(-1) : undefined;
  return {
    items,
    page: { hasMore: end !== undefined, nextCursor: end ? { ...scope, id: end.id, createdAt: end.created_at } : null },
  };
}

const page = { ...asked, target_limit: int };
const position = json<Position>().null;

export const list_root_business_product_reports_v1 = rpc(
  { ...page, target_cursor: position, target_product_id: uuid.null },
  (ctx, args) => {
    admitReader(ctx, args);
    const { db } = ctx;
    const { target_product_id: productId } = args;
    const wanted = db(business_product_reports).where(productId ? { product_id: productId } : {});
    const { items, page } = cutFrom(ctx, args, { kind: 'cases', productId, reportId: null }, wanted);
    const found = items.map(one => ({ ...describeProductReport(db, one), ...sizeOf(intakesOf(db, one)) }));
    return answerPerson(ctx, productReports, { kind: 'product_report_queue', productId, items: found, ...page });
  },
);

export const get_root_business_product_report_v1 = rpc(
  { ...page, target_cursor: position, target_product_id: uuid, target_report_id: uuid },
  (ctx, args) => {
    admitReader(ctx, args);
    const { db } = ctx;
    const { target_product_id: productId, target_report_id: reportId } = args;
    const report =
      db(business_product_reports).find({ id: reportId, product_id: productId }) ?? fail('NOT_FOUND', 'P0002');
    const { items, page } = cutFrom(ctx, args, { kind: 'intakes', productId, reportId }, intakesOf(db, report));
    const { organization_id: organizationId } = db(business_products).need(productId);
    return answerPerson(ctx, productReports, {
      kind: 'product_report_case',
      case: { ...describeProductReport(db, report), organizationId },
      intakes: items.map(({ id: intakeId, target, reason, details, context_digest: contextDigest, created_at }) => ({
        intakeId,
        target,
        reason,
        details: details || null,
        contextDigest,
        createdAt: created_at,
      })),
      ...page,
    });
  },
);

const entryReports = 'businessProductDiscussionReports';
type EntryReport = Row<typeof business_product_discussion_reports>;

const entryIntakesOf = (db: Database, { id: report_id }: EntryReport) =>
  db(business_product_discussion_report_intakes).where({ report_id });

const describeEntryReport = (db: Database, report: EntryReport) => ({
  reportId: report.id,
  target: report.target,
  ...stateOf(report),
  ...sizeOf(entryIntakesOf(db, report)),
});

export const list_root_business_product_discussion_reports_v1 = rpc(
  { ...page, target_cursor: text.null, target_product_id: uuid.null },
  (ctx, args) => {
    admitReader(ctx, args);
    const { db } = ctx;
    const { target_product_id: productId } = args;
    const wanted = db(business_product_discussion_reports)
      .where({})
      .filter(({ target }) => !productId || target.productId === productId);
    const { items, page, until } = cutCases(ctx, args, ['entry reports', productId], wanted);
    const { hasMore, nextCursor } = page;
    const found = items.map(one => describeEntryReport(db, one));
    const data = { kind: 'discussion_report_queue', productId, items: found, hasMore, nextCursor };
    return answerPerson(ctx, entryReports, data, until);
  },
);

export const get_root_business_product_discussion_report_v1 = rpc(
  { ...page, target_cursor: text.null, target_product_id: uuid, target_report_id: uuid },
  (ctx, args) => {
    admitReader(ctx, args);
    const { db } = ctx;
    const report = db(business_product_discussion_reports).get(args.target_report_id);
    if (report?.target.productId !== args.target_product_id) return fail('NOT_FOUND', 'P0002');
    const { items, page, until } = cutCases(ctx, args, ['entry report', report.id], entryIntakesOf(db, report));
    const { state, version } = db(business_product_discussion_entries).need(report.entry_id);
    const data = {
      kind: 'discussion_report_case',
      case: describeEntryReport(db, report),
      evidence: report.evidence,
      currentEntry: { state, version: String(version) },
      intakes: items.map(({ id: intakeId, reason, details, context_digest: contextDigest, created_at }) => ({
        intakeId,
        reason,
        details: details || null,
        contextDigest,
        createdAt: created_at,
      })),
      hasMore: page.hasMore,
      nextCursor: page.nextCursor,
    };
    return answerPerson(ctx, entryReports, data, until);
  },
);
