/*
 * Shows applications to operators, carries out the steps of the review, and holds the helpers on
 * which negotiation and verification build. answerOperator checks the sign-in and the right, then
 * wraps whatever its callback returns. Writes go through change inside that callback: it
 * recognises repeats, checks owner and revision, spends the step-up, runs the actual step and adds
 * an audit row. Each step checks its arguments and the status before it writes, and returns the
 * event from which the receipt is made.
 */
import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, fail, int, json, text, uuid } from '../../core/schema.ts';
import { tellApplicant } from '../creator/tellApplicant.ts';
import {
  madeForOperator,
  type OperatorPermission,
  operator_audit,
  permissionsOf,
  requireOperator,
} from './operators.ts';
import { describeAnalysis, program_analyses } from './programAnalysis.ts';
import {
  advance,
  eventsOf,
  note,
  openRequestOf,
  type ProgramApplication,
  type ProgramEvent,
  type ProgramStatus,
  program_applications,
  program_events,
  snapshotsOf,
} from './programApplications.ts';
import { spendStepUp } from './stepUps.ts';

/** For which sign-in the operator asks. */
export const asking = { expected_subject_id: uuid, expected_session_id: uuid };
/**
 * Takes its keys from asking, so a field added there has to be handed to answerOperator as well.
 */
type Asking = Record<keyof typeof asking, string>;

/** Refuses those who may not do it, and answers in the form that all of these procedures have. */
export function answerOperator(
  ctx: Ctx,
  { expected_subject_id, expected_session_id }: Asking,
  operation: string,
  permission: OperatorPermission | null,
  run: () => unknown,
) {
  const { db, me, session } = ctx;
  // The request names the sign-in for which it was made. If the caller has since signed in as
  // someone else or in another session, it is refused before anything is read or changed.
  if (expected_subject_id !== me || expected_session_id !== session) fail('SESSION_INVALID', 'PT401');
  // With null no right is checked here, which the context procedure needs, since its answer is the
  // list of rights itself.
  if (permission) requireOperator(db, me, permission);
  return {
    schemaVersion: 1,
    source: 'rootProgramOperations',
    permission,
    operation,
    checkedAt: currentTime(),
    ...madeForOperator(ctx),
    data: run(),
  };
}

export const get_root_program_operations_context_v1 = rpc(asking, (ctx, args) =>
  answerOperator(ctx, args, 'context', null, () => ({
    permissions: [...permissionsOf(ctx.db, ctx.me)].filter(permission => permission.startsWith('programs.')),
  })),
);

/** As operators and the applicant see it. */
export function describeProgram(db: Database, application: ProgramApplication) {
  const { id, program_kind: programKind, status, revision, updated_at: updatedAt } = application;
  const snapshots = snapshotsOf(db, id);
  // Each application needs at least one snapshot: without one, reading first.id below would throw.
  // The first snapshot supplies the original submission and the first offer, the last one the
  // current content. With three snapshots, content comes from the third and firstOffer still from
  // the first.
  const first = snapshots[0]!;
  const last = snapshots.at(-1)!;
  // The public timeline takes only the id, type, public reason and time of each event. Internal
  // notes and actor ids must stay out of this view, because the applicant gets it too.
  const events = eventsOf(db, id);
  const asked = openRequestOf(db, application);
  return {
    id,
    programKind,
    status,
    revision,
    updatedAt,
    policyState: 'policy_pending',
    initialOfferId: null,
    originalSubmissionSnapshotId: first.id,
    currentSnapshotId: last.id,
    content: { programKind, ...last.content },
    firstOffer: first.content.initialOffer ?? null,
    informationRequest: asked
      ? {
          id: asked.id,
          version: asked.revision,
          requestedFields: asked.fields,
          publicReason: asked.public_reason ?? '',
          createdAt: asked.created_at,
        }
      : null,
    informationResponses: events
      .filter(({ answers_id }) => answers_id)
      .map(({ answers_id, snapshot_id, fields, created_at }) => ({
        requestId: answers_id,
        snapshotId: snapshot_id,
        changedFields: fields,
        createdAt: created_at,
      })),
    publicTimeline: events.map(({ id: eventId, event_type, public_reason, created_at }) => ({
      id: eventId,
      eventType: event_type,
      publicReason: public_reason,
      createdAt: created_at,
    })),
  };
}

/**
 * For operators only: on top of the shared view it carries the internal notes and the actor of
 * each event.
 */
function describeReview(db: Database, known: ProgramApplication) {
  return {
    application: describeProgram(db, known),
    reviewEvents: eventsOf(db, known.id).map(event => ({
      id: event.id,
      eventType: event.event_type,
      actorId: event.actor_id,
      revision: event.revision,
      internalNote: event.internal_note,
      publicReason: event.public_reason,
      snapshotId: event.snapshot_id,
      correlationId: event.correlation_id,
      createdAt: event.created_at,
    })),
    evidence: { declarationSource: 'applicant', verifiedEvidence: [] },
    analysisAvailable: true,
    negotiationAvailable: true,
    analysis: describeAnalysis(db, known.id),
  };
}

/**
 * Built from the event alone, so a repeated request gets the receipt of the first one, whatever
 * has happened to the application since.
 */
export const receiptOf = ({ application_id, revision, event_type, correlation_id }: ProgramEvent) => ({
  applicationId: application_id,
  committedRevision: revision,
  eventType: event_type,
  correlationId: correlation_id,
});

export const findProgram = (db: Database, id: string) => db(program_applications).get(id) ?? fail('NOT_FOUND', 'PT404');

/** What waits longest comes first, from the one after that on. */
export function listQueue(db: Database, statuses: readonly ProgramStatus[], afterId: string | null, limit: number) {
  // The id settles the order of applications created at the same time. Without it the order of
  // such rows would not be fixed by the sort, and a page could skip or repeat one.
  const waiting = db(program_applications)
    .where({})
    .filter(({ status }) => statuses.includes(status))
    .sort((one, other) => one.created_at.localeCompare(other.created_at) || one.id.localeCompare(other.id));
  // If afterId stands at index 24, the page starts at 25. An id that is no longer in the queue
  // gives -1 + 1 = 0, so the list starts from the beginning.
  const from = afterId === null ? 0 : waiting.findIndex(({ id }) => id === afterId) + 1;
  // At most 100 per page: a limit of 250 from index 25 gives indexes 25 to 124.
  return waiting.slice(from, from + Math.min(limit, 100)).map(application => describeProgram(db, application));
}

export const page = { target_after_id: uuid.null, target_limit: int.default(25) };

/**
 * What change needs from each procedure that writes. Procedures add their own arguments to these,
 * and those become part of the request that is compared on a repeat.
 */
export const writing = {
  ...asking,
  target_application_id: uuid,
  target_expected_revision: int,
  target_idempotency_key: text,
  target_step_up_challenge_id: uuid.null,
};
type Writing = Asking & {
  target_application_id: string;
  target_expected_revision: number;
  target_idempotency_key: string;
  target_step_up_challenge_id: string | null;
};

/**
 * Does something to an application as the operator saw it. The same change, sent twice, is done once and answered twice.
 */
export function change(
  { db, me }: Pick<Ctx, 'db' | 'me'>,
  permission: OperatorPermission,
  { target_step_up_challenge_id, ...wanted }: Writing,
  run: (
    known: ProgramApplication,
    keep: Pick<ProgramEvent, 'idempotency_key' | 'request' | 'actor_id'>,
  ) => ProgramEvent,
): ProgramEvent {
  const { target_application_id, target_expected_revision, target_idempotency_key: idempotency_key } = wanted;
  // Two requests count as the same if all but the session and the step-up challenge agree, so a
  // repeat still matches after a new sign-in. The procedure's own arguments, such as an offer or a
  // reason, are in wanted too and have to be equal.
  const request = JSON.stringify({ ...wanted, expected_session_id: null });
  // Has to come before the other checks: a repeat still carries the old revision and could fail on
  // it, and its step-up would be spent a second time. The key is looked up across all
  // applications, so using it for a different request gives IDEMPOTENCY_MISMATCH.
  const done = db(program_events).find({ idempotency_key });
  if (done) return done.request === request ? done : fail('IDEMPOTENCY_MISMATCH', 'PT409');
  const known = findProgram(db, target_application_id);
  // Operators may not decide on an application of their own.
  if (known.user_id === me) fail('OWN_APPLICATION', 'PT409');
  if (known.revision !== target_expected_revision) fail('REVISION_CONFLICT', 'PT409');
  // Comes after the checks above, so a request refused for its owner or revision does not use up
  // the challenge.
  spendStepUp(db, me, permission, target_step_up_challenge_id);
  // The step has to put what it gets here on the event it returns. Otherwise the next request with
  // this key would not be found and the change would be done twice.
  const event = run(known, { idempotency_key, request, actor_id: me });
  // REVIEW_STARTED becomes program.review_started, and the correlation id ties the audit row to
  // the event.
  db(operator_audit).insert({
    actor_id: me,
    action_type: `program.${event.event_type.toLowerCase()}`,
    correlation_id: event.correlation_id,
    target_type: 'program_application',
    target_id: known.id,
  });
  return event;
}

const permission = 'programs.review';

export const list_root_program_review_queue_v1 = rpc({ ...asking, ...page }, (ctx, args) =>
  answerOperator(ctx, args, 'reviewQueue', permission, () =>
    listQueue(
      ctx.db,
      ['submitted', 'under_review', 'additional_information_required'],
      args.target_after_id,
      args.target_limit,
    ),
  ),
);

export const get_root_program_review_application_v1 = rpc({ ...asking, target_application_id: uuid }, (ctx, args) =>
  answerOperator(ctx, args, 'reviewDetail', permission, () =>
    describeReview(ctx.db, findProgram(ctx.db, args.target_application_id)),
  ),
);

/** Of what is written to the applicant and among operators, only the first has to be there. */
function requireReason(reason: string | null, note: string | null): string {
  // Lengths are counted in code points, and an absent note counts as empty. The reason is returned
  // as written, with any outer white space, and its type no longer includes null.
  if (!reason?.trim() || [...reason].length > 2000 || [...(note ?? '')].length > 4000)
    fail('VALIDATION_ERROR', 'PT422');
  return reason;
}

const written = { target_public_reason: text.null, target_internal_note: text.null };

export const start_root_program_review_v1 = rpc({ ...writing, ...written }, (ctx, args) =>
  answerOperator(ctx, args, 'startReview', permission, () => {
    const event = change(ctx, permission, args, (known, keep) => {
      const public_reason = requireReason(args.target_public_reason, args.target_internal_note);
      if (known.status !== 'submitted') fail('INVALID_TRANSITION', 'PT409');
      const said = { public_reason, internal_note: args.target_internal_note };
      return advance(ctx.db, known, { status: 'under_review', event_type: 'REVIEW_STARTED', ...said, ...keep });
    });
    return { ...describeReview(ctx.db, findProgram(ctx.db, event.application_id)), receipt: receiptOf(event) };
  }),
);

/**
 * What each decision does to the application, and which news the applicant gets of it. The keys
 * are the values that target_decision may have.
 */
const decisions = {
  request_info: { status: 'additional_information_required', event_type: 'INFORMATION_REQUESTED', news: 'asked' },
  reject: { status: 'rejected', event_type: 'APPLICATION_REJECTED', news: 'declined' },
  advance_to_negotiation: { status: 'negotiating', event_type: 'NEGOTIATION_OPENED', news: 'offered' },
} as const;
const askable = ['displayName', 'introduction', 'socialProfiles'];

export const review_root_program_application_v1 = rpc(
  { ...writing, ...written, target_decision: text.null, target_requested_fields: json<string[]>() },
  (ctx, args) =>
    answerOperator(ctx, args, 'reviewApplication', permission, () => {
      const event = change(ctx, permission, args, (known, keep) => {
        const public_reason = requireReason(args.target_public_reason, args.target_internal_note);
        // An unknown or absent decision finds no entry and is refused. The news is split off
        // because it is meant for tellApplicant, while the rest goes to advance.
        const { news, ...step } =
          decisions[args.target_decision as keyof typeof decisions] ?? fail('VALIDATION_ERROR', 'PT422');
        const fields = args.target_requested_fields;
        const isAsking = news === 'asked';
        // The comparison with 0 is done first, so this asks whether the decision and the list
        // disagree. request_info without fields is refused, and so is reject with introduction;
        // request_info with displayName passes, since that field is askable.
        if (isAsking !== fields.length > 0 || fields.some(field => !askable.includes(field))) {
          fail('VALIDATION_ERROR', 'PT422');
        }
        if (known.status !== 'under_review') fail('INVALID_TRANSITION', 'PT409');
        // The applicant is told only after all the checks of this step, so a refused decision
        // sends no news.
        tellApplicant(ctx.db, { user_id: known.user_id, program: 'partner', news, application_id: known.id });
        const said = { public_reason, internal_note: args.target_internal_note, fields };
        return advance(ctx.db, known, { ...step, ...said, ...keep });
      });
      return { ...describeReview(ctx.db, findProgram(ctx.db, event.application_id)), receipt: receiptOf(event) };
    }),
);

/** Asking for advice changes nothing about the application. */
export const enqueue_root_program_analysis_v1 = rpc({ ...writing, target_snapshot_id: uuid }, (ctx, args) =>
  answerOperator(ctx, args, 'enqueueAnalysis', permission, () => {
    const { db } = ctx;
    const event = change(ctx, permission, args, (known, keep) => {
      const snapshot_id = args.target_snapshot_id;
      // Only the latest snapshot can be analysed. If the applicant has handed in a newer one since
      // the operator looked, the request is refused.
      if (snapshotsOf(db, known.id).at(-1)?.id !== snapshot_id) fail('REVISION_CONFLICT', 'PT409');
      if (known.status !== 'submitted' && known.status !== 'under_review') fail('INVALID_TRANSITION', 'PT409');
      db(program_analyses).insert({ application_id: known.id, snapshot_id });
      return note(db, known, { event_type: 'AI_ANALYSIS_REQUESTED', snapshot_id, ...keep });
    });
    // change returns the event and not the row inserted above, so the run is looked up again, as
    // the last one of this application.
    const run = db(program_analyses).where({ application_id: event.application_id }).at(-1)!;
    const { id: runId, snapshot_id: snapshotId } = run;
    return { requestId: event.id, runId, snapshotId, status: 'queued', receipt: receiptOf(event) };
  }),
);
