import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, fail, int, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { fingerprint } from '../../core/secrets.ts';
import { email_preferences } from '../notifications/emailPreferences.ts';
import { madeForOperator, operator_audit, requireOperator } from './operators.ts';
import { findRequest, isCase, isReason, support_events } from './supportDesk.ts';
import { referenceOf, type SupportRequest } from './supportQueue.ts';

/** Answers on their way to those who asked. Each draft goes out once. */
export const support_replies = table({
  draft_entry_id: uuid.pk.refs('support_events', 'cascade'),
  intent_id: uuid.default(() => crypto.randomUUID()),
  message_id: uuid.default(() => crypto.randomUUID()),
  recipient_version: text,
  queued_at_revision: int,
  queued_at: now,
  request_id: uuid,
  /** What was asked for in this request. */
  wish: text,
  state: oneOf('accepted', 'suppressed'),
  accepted_at: time.null,
});
type Reply = Row<typeof support_replies>;

const digest = (text: string) => fingerprint(text);
/** Characters that nobody sees, or that turn others round. */
const unsafe = /[^\P{Cc}\t\n\r]|[\u200e\u200f\u202a-\u202e\u2066-\u2069]/u;

const answer = <Data>(ctx: Ctx, data: Data) => ({
  schemaVersion: 2,
  source: 'rootSupportReplyQueue',
  ...madeForOperator(ctx),
  data,
});

const toQueued = ({ id: ticketId }: SupportRequest, draftEntryRevision: number, reply: Reply) => ({
  ticketId,
  draftEntryId: reply.draft_entry_id,
  draftEntryRevision: String(draftEntryRevision),
  intentId: reply.intent_id,
  messageId: reply.message_id,
  recipientVersion: reply.recipient_version,
  queuedAtRevision: String(reply.queued_at_revision),
  queuedAt: reply.queued_at,
});

const toDelivery = ({ state, accepted_at }: Reply) => ({
  state,
  reasonCode: state === 'suppressed' ? 'EMAIL_SUPPRESSED' : null,
  readiness: { state: 'not_evaluated', reasonCode: null },
  providerAcceptedAt: accepted_at,
  deliveredAvailable: false,
});

function inspect({ db, auth }: Ctx, request: SupportRequest, entryId: string) {
  const draft = db(support_events).find({ id: entryId, request_id: request.id, event_type: 'reply_draft' });
  const body = draft?.body ?? '';
  const recipient = auth.find({ id: request.user_id })?.email;
  const reply = db(support_replies).get(entryId);
  const refusal =
    (!draft && 'DRAFT_UNAVAILABLE') ||
    (reply && 'ALREADY_QUEUED') ||
    (!recipient && 'SOURCE_ORIGIN_UNAVAILABLE') ||
    (unsafe.test(body) && 'REPLY_CONTENT_UNSAFE') ||
    undefined;
  const review = draft && recipient ? { body, replySha256: digest(body), recipientVersion: digest(recipient) } : null;
  return { draft, reply, refusal, review };
}

export const get_root_support_reply_queue_v2 = rpc(
  { target_ticket_id: uuid, target_draft_entry_id: uuid },
  (ctx, { target_ticket_id, target_draft_entry_id: draftEntryId }) => {
    requireOperator(ctx.db, ctx.me, 'support.write');
    const request = findRequest(ctx.db, target_ticket_id);
    const { draft, reply, refusal, review } = inspect(ctx, request, draftEntryId);
    return answer(ctx, {
      ticketId: request.id,
      conversationRevision: String(request.revision),
      draftEntryId,
      draftEntryRevision: draft ? String(draft.revision) : null,
      review,
      eligibility: { canQueue: !refusal, reasonCode: refusal ?? 'READY' },
      queued: draft && reply ? toQueued(request, draft.revision, reply) : null,
      delivery: reply ? toDelivery(reply) : null,
    });
  },
);

/** Sends an answer exactly as it was read before, to where it was to go then. */
export const queue_root_support_reply_v2 = rpc(
  {
    target_ticket_id: uuid,
    target_draft_entry_id: uuid,
    target_expected_revision: text,
    target_reviewed_reply_sha256: text,
    target_reviewed_recipient_version: text,
    target_reason_code: text,
    target_case_id: text.null,
    target_correlation_id: uuid,
    target_request_id: uuid,
  },
  (ctx, args) => {
    const { db, me: actor_id } = ctx;
    requireOperator(db, actor_id, 'support.write');
    if (!isReason(args.target_reason_code) || !isCase(args.target_case_id)) fail('VALIDATION_ERROR', '22023');
    const request = findRequest(db, args.target_ticket_id);
    const wish = JSON.stringify(args);
    const same = db(support_replies).find({ request_id: args.target_request_id });
    if (same && same.wish !== wish) fail('IDEMPOTENCY_MISMATCH', '40001');
    const { draft, reply, refusal, review } = inspect(ctx, request, args.target_draft_entry_id);
    if (refusal && refusal !== 'ALREADY_QUEUED') fail(refusal, '40001');
    if (!draft || !review) return fail('DRAFT_UNAVAILABLE', '40001');
    if (!reply) {
      if (args.target_expected_revision !== String(request.revision)) fail('REVISION_CONFLICT', '40001');
      if (args.target_reviewed_reply_sha256 !== review.replySha256) fail('REPLY_REVIEW_MISMATCH', '40001');
      if (args.target_reviewed_recipient_version !== review.recipientVersion)
        fail('RECIPIENT_REVIEW_MISMATCH', '40001');
    }
    const queued = reply ?? send(ctx, request, draft.id, review, args.target_request_id, wish);
    if (!reply) {
      db(operator_audit).insert({
        actor_id,
        action_type: args.target_reason_code,
        target_type: 'support_ticket',
        target_id: request.id,
        correlation_id: args.target_correlation_id,
      });
    }
    return answer(ctx, {
      operation: 'reply_queue',
      receipt: {
        ...toQueued(request, draft.revision, queued),
        requestId: args.target_request_id,
        correlationId: args.target_correlation_id,
        expectedRevision: args.target_expected_revision,
        alreadyQueued: reply !== undefined,
        queueAccepted: true,
        reviewedReplySha256: args.target_reviewed_reply_sha256,
        reviewedRecipientVersion: args.target_reviewed_recipient_version,
      },
      projection: {
        ticketId: request.id,
        draftEntryId: draft.id,
        conversationRevision: String(request.revision),
        delivery: toDelivery(queued),
      },
    });
  },
);

/** People choose whether they want such mail. */
function send(
  { db, auth }: Ctx,
  request: SupportRequest,
  draft_entry_id: string,
  { body, recipientVersion }: { body: string; recipientVersion: string },
  request_id: string,
  wish: string,
): Reply {
  const isWanted = db(email_preferences).get(request.user_id)?.support_updates !== false;
  const subject = `Re: ${request.subject} (${referenceOf(request)})`;
  const link = `mailto:support@corvela.test?subject=${encodeURIComponent(subject)}`;
  if (isWanted) auth.sendLink(request.user_id, subject, link, body);
  return db(support_replies).insert({
    draft_entry_id,
    recipient_version: recipientVersion,
    queued_at_revision: request.revision,
    request_id,
    wish,
    state: isWanted ? 'accepted' : 'suppressed',
    accepted_at: isWanted ? currentTime() : null,
  });
}
