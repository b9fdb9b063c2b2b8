/*
 * Lets a signed-in person report one published version of a discussion entry, in two steps. First
 * they ask for a context, which checks the target, shows the evidence and hands out a digest that
 * expires. Then they submit that digest with a reason and details, and the same checks run again
 * before anything is stored. Reports gather per entry version, while each person's words go into
 * an intake of their own. A repeated request id leads back to the stored intake instead of a
 * second one.
 */
import { type ReportTarget, reportTarget } from '#business/discussion/reportTarget.ts';
import { toReportWords } from '#business/reporting/report.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, fail, id, int, json, now, oneOf, table, text, time, uuid } from '../../core/schema.ts';
import { findPublicBusiness } from './businesses.ts';
import { business_product_discussion_entries, type Entry } from './discussions.ts';
import { business_products } from './products.ts';
import { answerPerson, digestOf, untilSoon } from './replies.ts';
import { asked, checkSession } from './teams.ts';
import { findTicket, issueTicket } from './tickets.ts';

/** One for each version of an entry that somebody has reported, whatever becomes of it later. */
export const business_product_discussion_reports = table(
  {
    id,
    entry_id: uuid.refs('business_product_discussion_entries', 'cascade'),
    entry_version: int,
    target: json<ReportTarget>(),
    evidence: json<ReturnType<typeof describeEvidence>>(),
    status: oneOf('open', 'triaged', 'resolved', 'dismissed').default('open'),
    /** Rises with each decision about the report, not with those about the entry. */
    case_version: int.default(1),
    created_at: now,
    resolved_at: time.null,
  },
  { unique: [['entry_id', 'entry_version']] },
);

/** What each person has said about it. */
export const business_product_discussion_report_intakes = table(
  {
    id,
    report_id: uuid.refs('business_product_discussion_reports', 'cascade'),
    reporter_id: uuid.refs('profiles', 'cascade'),
    request_id: uuid,
    reason: text,
    details: text,
    context_digest: text,
    created_at: now,
  },
  { unique: [['reporter_id', 'request_id']] },
);

const source = 'businessProductDiscussionReports';
/**
 * Together with `minutes` this caps new intakes per reporter, whichever entries they are about:
 * with five in the last ten minutes the sixth is refused.
 */
const mostAtOnce = 5;
const minutes = 10;

function parseTarget(target: unknown): ReportTarget {
  try {
    // The parser signals bad input by throwing, so its exception becomes the same error code that
    // callers get for other malformed arguments.
    return reportTarget(target, 'target');
  } catch {
    return fail('INVALID_INPUT');
  }
}

/** The entry, while it is just what somebody has before them. */
function findReported(
  { db }: Ctx,
  { entryId, entryKind, entryVersion, productId, originalReference }: ReportTarget,
): Entry {
  const product = db(business_products).get(productId);
  if (!product || !findPublicBusiness(db, { organization_id: product.organization_id })) fail('PRODUCT_UNAVAILABLE');
  // Asking for `published` means that deleted and hidden entries can't be reported and look just
  // like missing ones.
  const wanted = { id: entryId, kind: entryKind, product_id: productId, state: 'published' } as const;
  const entry = db(business_product_discussion_entries).find(wanted);
  // Two objects with the same content are never `===` in JavaScript, so their digests are
  // compared. Without an entry this stays undefined and fails below.
  const isSame = entry && digestOf(entry.original_reference) === digestOf(originalReference);
  if (!isSame) return fail('ENTRY_UNAVAILABLE');
  // The target carries its version as text, so a stored 3 has to match "3".
  return String(entry.version) === entryVersion ? entry : fail('VERSION_CONFLICT');
}

/**
 * Copied into the report when it is first made, because an author's deletion later sets the
 * entry's text to null. An entry without a parent is its own root, and one never edited takes its
 * creation time as the time of its version.
 */
export const describeEvidence = (entry: Entry) => ({
  rootId: entry.parent_id ?? entry.id,
  parentId: entry.parent_id,
  parentVersion: entry.parent_version === null ? null : String(entry.parent_version),
  actingAs: entry.acting_as,
  text: entry.text,
  textHash: digestOf(entry.text),
  entryCreatedAt: entry.created_at,
  versionCreatedAt: entry.edited_at ?? entry.created_at,
});

/**
 * Both calls must build this list alike, since a ticket is looked up by it. A digest given for one
 * person, session and target therefore doesn't fit another.
 */
const scopeOf = ({ me, session }: Ctx, target: ReportTarget) => ['report', me, session, target];

export const get_business_product_discussion_report_context_v1 = rpc(
  { ...asked, target: json<unknown>() },
  (ctx, args) => {
    checkSession(ctx, args);
    const target = parseTarget(args.target);
    const evidence = describeEvidence(findReported(ctx, target));
    // The ticket and the answer share one end, so the digest lasts as long as the evidence shown
    // with it.
    const until = untilSoon();
    const contextDigest = issueTicket(ctx.db, scopeOf(ctx, target), {}, until);
    return answerPerson(ctx, source, { kind: 'discussion_report_context', target, evidence, contextDigest }, until);
  },
);

export const submit_business_product_discussion_report_v1 = rpc(
  {
    ...asked,
    target: json<unknown>(),
    expected_context_digest: text,
    target_reason: text,
    target_details: text,
    target_request_id: uuid,
  },
  (ctx, args) => {
    checkSession(ctx, args);
    const { db, me: reporter_id } = ctx;
    const { target_request_id: request_id, expected_context_digest: context_digest } = args;
    const target = parseTarget(args.target);
    // Normalized before the lookup, because stored intakes hold these words and a repeat is
    // compared with them.
    const words = toReportWords(args.target_reason, args.target_details) ?? fail('INVALID_INPUT');
    let intake = db(business_product_discussion_report_intakes).find({ reporter_id, request_id });
    // Without an intake the first comparison is already false, so the other two are never reached.
    const isSame =
      intake?.context_digest === context_digest && intake.reason === words.reason && intake.details === words.details;
    if (intake && !isSame) fail('IDEMPOTENCY_CONFLICT');
    // Only a new request passes the checks below. A repeat after the ticket has expired, or after
    // the limit is reached, still gets its receipt.
    if (!intake) {
      const ticket = findTicket(db, context_digest, scopeOf(ctx, target)) ?? fail('CONTEXT_STALE');
      if (Date.now() >= ticket.until) fail('READ_EXPIRED');
      // The entry may have been edited or taken down since the ticket was issued, so it is looked
      // up again.
      const entry = findReported(ctx, target);
      // 10 * 60,000 is 600,000 milliseconds: at 12:00 this is 11:50. ISO times of one format sort
      // as text in order of time, so strings can be compared.
      const earliest = new Date(Date.now() - minutes * 60_000).toISOString();
      const recent = db(business_product_discussion_report_intakes)
        .where({ reporter_id })
        .filter(({ created_at }) => created_at > earliest);
      if (recent.length >= mostAtOnce) fail('RATE_LIMITED');
      const reported = { entry_id: entry.id, entry_version: entry.version };
      const reports = db(business_product_discussion_reports);
      // A second reporter of the same version joins the existing report, which keeps the target
      // and evidence of the first.
      const report =
        reports.find(reported) ?? reports.insert({ ...reported, target, evidence: describeEvidence(entry) });
      // A report that isn't resolved yet keeps its status, version and place.
      if (report.resolved_at !== null) {
        // Somebody sees in it what was not seen when it was decided: it comes up again among the newest.
        const changes = { status: 'open', resolved_at: null, case_version: report.case_version + 1 } as const;
        reports.update({ id: report.id }, { ...changes, created_at: currentTime() });
      }
      const told = { report_id: report.id, reporter_id, request_id, ...words, context_digest };
      intake = db(business_product_discussion_report_intakes).insert(told);
    }
    // Read after the write, so a repeat also learns the status the report has by now.
    const { id: reportId, status } = db(business_product_discussion_reports).need(intake.report_id);
    const applied = { target, requestId: request_id, contextDigest: context_digest, reportId, intakeId: intake.id };
    return answerPerson(ctx, source, { kind: 'discussion_report_receipt', applied, currentCase: { status } });
  },
);
