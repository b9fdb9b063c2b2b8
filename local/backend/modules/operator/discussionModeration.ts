import { caseStatuses } from '#operator/reports/caseRecords.ts';
import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { fail, int, oneOf, type Row, text, uuid } from '../../core/schema.ts';
import { endDecisions, keepHiddenText } from '../account/moderationDecisions.ts';
import {
  business_product_discussion_report_intakes,
  business_product_discussion_reports,
} from '../business/discussionReports.ts';
import { business_product_discussion_entries, type Entry, moderateEntry } from '../business/discussions.ts';
import { answerPerson, digestOf } from '../business/replies.ts';
import { asked } from '../business/teams.ts';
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

const source = 'businessProductDiscussionModeration';
type Report = Row<typeof business_product_discussion_reports>;

const intakesOf = (db: Database, { id: report_id }: Report) =>
  db(business_product_discussion_report_intakes).where({ report_id });
const entryOf = (db: Database, { entry_id }: Pick<Report, 'entry_id'>) =>
  db(business_product_discussion_entries).need(entry_id);

const isHidden = ({ moderation_version }: Entry) => moderation_version % 2 === 1;
const baseOf = (entry: Entry) => (isHidden(entry) ? 'published' : entry.state);

function describeVisibility(db: Database, entry: Entry) {
  const root = entry.parent_id ? entryOf(db, { entry_id: entry.parent_id }) : entry;
  return {
    version: String(entry.version),
    baseState: baseOf(entry),
    effectiveState: entry.state,
    hiddenByModeration: isHidden(entry),
    moderationVersion: String(entry.moderation_version),
    rootBaseState: baseOf(root),
    rootModerationVersion: String(root.moderation_version),
    rootClosure: isHidden(root) ? 'moderation' : 'none',
  };
}

function describeEntry(db: Database, entry: Entry) {
  const { id: entryId, kind: entryKind, product_id: productId, parent_id: parentId, parent_version, text } = entry;
  return {
    entryId,
    entryKind,
    productId,
    rootId: parentId ?? entryId,
    parentId,
    text,
    parentVersion: parent_version === null ? null : String(parent_version),
    textHash: text && digestOf(text),
    validatedAgainst: text && entry.original_reference,
    ...describeVisibility(db, entry),
  };
}

const describeCase = (db: Database, report: Report) => ({
  reportId: report.id,
  target: report.target,
  status: report.status,
  createdAt: report.created_at,
  intakeCount: String(intakesOf(db, report).length),
  caseVersion: String(report.case_version),
  ...beyond({ text: report.evidence.text, product: describeReported(db, report.target.productId) }),
});

/** What was deleted by its author can't be hidden any more. */
const actionsFor = (entry: Entry) => (entry.state === 'author_deleted' ? [] : [isHidden(entry) ? 'restore' : 'hide']);

const contextOf = (db: Database, report: Report) => {
  const intakes = intakesOf(db, report).map(({ id }) => id);
  return digestOf([report.id, report.status, report.case_version, intakes, describeEntry(db, entryOf(db, report))]);
};

const page = { ...asked, target_cursor: text.null, target_limit: int };

export const list_root_business_product_discussion_moderation_v1 = rpc(
  { ...page, target_product_id: uuid.null, target_status: oneOf(...caseStatuses).null },
  (ctx, args) => {
    admitReviewer(ctx, args);
    const { db } = ctx;
    const { target_product_id: productId, target_status: status } = args;
    const wanted = db(business_product_discussion_reports)
      .where(status ? { status } : {})
      .filter(({ target }) => !productId || target.productId === productId);
    const { items, page, until } = cutCases(ctx, args, ['entries', productId, status], wanted);
    const found = items.map(report => describeCase(db, report));
    const data = { kind: 'discussion_moderation_queue', productId, status, ...page, items: found };
    return answerPerson(ctx, source, data, until);
  },
);

export const get_root_business_product_discussion_moderation_context_v1 = rpc(
  { ...page, target_product_id: uuid, target_report_id: uuid },
  (ctx, args) => {
    admitReviewer(ctx, args);
    const { db } = ctx;
    const { target_product_id: productId } = args;
    const report = db(business_product_discussion_reports).get(args.target_report_id);
    if (report?.target.productId !== productId) return fail('CASE_UNAVAILABLE');
    const { items, page, until } = cutCases(ctx, args, ['entry', report.id], intakesOf(db, report));
    const entry = entryOf(db, report);
    const data = {
      kind: 'discussion_moderation_context',
      contract: 'business_product_discussion_moderation_v1',
      productId,
      ...page,
      case: describeCase(db, report),
      target: report.target,
      evidence: report.evidence,
      currentEntry: describeEntry(db, entry),
      intakes: items.map(({ id: intakeId, reason, details, created_at: createdAt }) => ({
        intakeId,
        reason,
        details,
        createdAt,
      })),
      contextDigest: contextOf(db, report),
      ...describeChoice(report.status),
      allowedEntryActions: actionsFor(entry),
    };
    return answerPerson(ctx, source, data, until);
  },
);

const snapshotOf = (report: Report, entry: Entry) => ({
  caseStatus: report.status,
  caseVersion: String(report.case_version),
  hiddenByModeration: isHidden(entry),
  moderationVersion: String(entry.moderation_version),
});

type Deciding = Parameters<typeof decideOnce>[1] & {
  readonly target_expected_case_version: string;
  readonly target_expected_context_digest: string;
};

/** Changes what was reported, or the report itself, for an operator who has seen both as they are. */
function decide(
  ctx: Parameters<typeof decideOnce>[0],
  args: Deciding,
  operation: Parameters<typeof decideOnce>[3],
  change: (report: Report, entry: Entry, at: string) => void,
) {
  const { db } = ctx;
  const find = () => db(business_product_discussion_reports).get(args.target_report_id) ?? fail('CASE_UNAVAILABLE');
  const { actionId, ...applied } = decideOnce(ctx, args, 'discussion_report', operation, at => {
    const report = find();
    const entry = entryOf(db, report);
    if (entry.author_id === ctx.me) fail('OWN_DECISION');
    if (String(report.case_version) !== args.target_expected_case_version) fail('CASE_VERSION_CONFLICT');
    const isCurrent = contextOf(db, report) === args.target_expected_context_digest;
    change(report, entry, at);
    if (!isCurrent) fail('CONTEXT_STALE');
    return {
      entryId: entry.id,
      productId: entry.product_id,
      entryKind: entry.kind,
      reportedEntryVersion: String(report.entry_version),
      actedEntryVersion: String(entry.version),
      before: snapshotOf(report, entry),
      after: snapshotOf(find(), entryOf(db, report)),
    };
  });
  const report = find();
  const current = {
    caseStatus: report.status,
    caseVersion: String(report.case_version),
    resolvedAt: report.resolved_at,
    entry: describeVisibility(db, entryOf(db, report)),
  };
  const data = { kind: 'discussion_moderation_receipt', applied: { ...applied, actionId, outboxEventId: actionId } };
  return answerPerson(ctx, source, { ...data, current });
}

export const review_root_business_product_discussion_case_v1 = rpc(
  { ...deciding, target_status: decidedStatus },
  (ctx, args) =>
    decide(ctx, args, operationOf[args.target_status], (report, _, at) => {
      const moved = moveCase(report, args.target_status, at);
      ctx.db(business_product_discussion_reports).update({ id: report.id }, moved);
    }),
);

/** Hides what was reported from everybody, or shows it again. */
export const moderate_root_business_product_discussion_entry_v1 = rpc(
  {
    ...deciding,
    target_entry_id: uuid,
    target_action: oneOf('hide', 'restore'),
    target_expected_entry_version: text,
    target_expected_moderation_version: text,
  },
  (ctx, args) =>
    decide(ctx, args, args.target_action, ({ target }, entry) => {
      const { db } = ctx;
      const { id, version, moderation_version } = entry;
      if (id !== args.target_entry_id) fail('CASE_UNAVAILABLE');
      if (String(version) !== args.target_expected_entry_version) fail('ENTRY_VERSION_CONFLICT');
      if (String(moderation_version) !== args.target_expected_moderation_version) fail('MODERATION_VERSION_CONFLICT');
      if (!actionsFor(entry).includes(args.target_action)) fail('MODERATION_STATE_CONFLICT');
      if (args.target_action === 'restore') {
        moderateEntry(db, entry, 'published');
        endDecisions(db, { resource_id: id });
        return;
      }
      moderateEntry(db, entry, 'team_hidden');
      const { name: place } = describeReported(db, target.productId);
      const said = { user_id: entry.author_id, text: entry.text, place, resource_id: id };
      keepHiddenText(db, { ...said, decided_by: ctx.me });
    }),
);
