import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, fail, id, int, now, oneOf, type Row, table, text, uuid } from '../../core/schema.ts';
import { support_requests } from '../support/requests.ts';
import { madeForOperator, operator_audit, permissionsOf, requireOperator } from './operators.ts';
import { redact } from './redact.ts';
import { referenceOf, type SupportRequest } from './supportQueue.ts';

/** What operators have done about requests, the texts that they wrote among it. */
export const support_events = table(
  {
    id,
    request_id: uuid.refs('support_requests', 'cascade'),
    /** Of the request, with this event. */
    revision: int,
    event_type: oneOf('internal_note', 'reply_draft', 'status_changed', 'assignment_changed'),
    actor_id: uuid,
    body: text.null,
    status_before: text.null,
    status_after: text.null,
    assignee_before: uuid.null,
    assignee_after: uuid.null,
    reason_code: text,
    case_id: text.null,
    correlation_id: uuid,
    idempotency_key: text,
    /** What was asked for under this key. */
    wish: text,
    created_at: now,
  },
  { unique: [['actor_id', 'idempotency_key']] },
);
type SupportEvent = Row<typeof support_events>;

const longestBody = 5_000;
const longestPreview = 500;
const longestPage = 50;
const entryKinds = { internal_note: 'internal_note', reply_draft: 'customer_reply_draft' } as const;

export const answerDesk = <Data>(ctx: Pick<Ctx, 'me' | 'session'>, data: Data) => ({
  schemaVersion: 1,
  ...madeForOperator(ctx),
  data,
});

export const isReason = (code: string) => /^[a-z][a-z0-9_.-]{2,79}$/.test(code);
export const isCase = (id: string | null) => id === null || (id !== '' && id === id.trim() && id.length <= 80);

/** Nobody learns which requests there are by asking for them. */
export function findRequest(db: Database, id: string): SupportRequest {
  return db(support_requests).get(id) ?? fail('FORBIDDEN', '42501');
}

function toTicket(request: SupportRequest) {
  const { id, subject, category, priority, status } = request;
  return {
    id,
    reference: referenceOf(request),
    subject,
    category,
    priority,
    status,
    requesterId: request.user_id,
    assigneeId: request.assignee_id,
    teamId: null,
    createdAt: request.created_at,
    updatedAt: request.updated_at,
    resolvedAt: request.resolved_at,
  };
}

const nothingChanged = {
  statusBefore: null,
  statusAfter: null,
  assigneeBefore: null,
  assigneeAfter: null,
  teamBefore: null,
  teamAfter: null,
};

function toEntry(event: SupportEvent) {
  const entryKind = event.event_type in entryKinds ? entryKinds[event.event_type as keyof typeof entryKinds] : null;
  return {
    id: event.id,
    revision: String(event.revision),
    eventType: event.event_type,
    actorKind: 'staff',
    actorId: event.actor_id,
    entryId: entryKind && event.id,
    entryKind,
    createdAt: event.created_at,
    ...nothingChanged,
    statusBefore: event.status_before,
    statusAfter: event.status_after,
    assigneeBefore: event.assignee_before,
    assigneeAfter: event.assignee_after,
  };
}

/** The request itself, which is its own first entry. */
const toOpening = ({ id, created_at }: SupportRequest) => ({
  id,
  revision: '1',
  eventType: 'opening_message',
  actorKind: 'intake',
  actorId: null,
  entryId: id,
  entryKind: 'opening_message',
  createdAt: created_at,
  ...nothingChanged,
});

export const get_root_support_conversation_v1 = rpc(
  { target_ticket_id: uuid, target_before_revision: int.null, target_limit: int.default(25) },
  (ctx, { target_ticket_id, target_before_revision: before, target_limit: limit }) => {
    const { db, me } = ctx;
    requireOperator(db, me, 'support.read');
    if (limit < 1 || limit > longestPage) fail('VALIDATION_ERROR', '22023');
    const request = findRequest(db, target_ticket_id);
    const events = db(support_events).where({ request_id: request.id }).reverse();
    const all = [...events.map(toEntry), toOpening(request)];
    const rest = all.filter(({ revision }) => before === null || Number(revision) < before);
    const items = rest.slice(0, limit);
    const hasMore = rest.length > limit;
    const mayWrite = permissionsOf(db, me).has('support.write') && request.status !== 'merged';
    return answerDesk(ctx, {
      ticket: toTicket(request),
      revision: String(request.revision),
      actions: {
        internalNote: mayWrite,
        replyDraft: mayWrite,
        changeStatus: mayWrite,
        assign: mayWrite,
        publishReply: false,
      },
      timeline: { items, hasMore, nextBeforeRevision: hasMore ? items.at(-1)!.revision : null },
      history: { coverage: 'recorded_entries_only', openingAvailable: true },
      delivery: { state: 'awaiting_configuration', canDispatch: false },
    });
  },
);

export const get_root_support_entry_preview_v1 = rpc(
  { target_ticket_id: uuid, target_entry_id: uuid },
  (ctx, { target_ticket_id, target_entry_id: entryId }) => {
    const { db, me } = ctx;
    requireOperator(db, me, 'support.read');
    const request = findRequest(db, target_ticket_id);
    const event = db(support_events).find({ id: entryId, request_id: request.id });
    const body = entryId === request.id ? request.message : event?.body;
    if (!body) return fail('BODY_PREVIEW_UNAVAILABLE');
    const characters = Array.from(redact(body));
    return answerDesk(ctx, {
      ticketId: request.id,
      entryId,
      revision: String(request.revision),
      entryKind: event ? toEntry(event).entryKind : 'opening_message',
      preview: {
        text: characters.slice(0, longestPreview).join(''),
        redaction: 'bounded-patterns',
        truncated: characters.length > longestPreview,
        fullOriginalStored: true,
      },
    });
  },
);

const binding = {
  target_ticket_id: uuid,
  target_expected_revision: text,
  target_reason_code: text,
  target_case_id: text.null,
  target_correlation_id: uuid,
  target_idempotency_key: text,
};
interface Binding {
  readonly target_ticket_id: string;
  readonly target_expected_revision: string;
  readonly target_reason_code: string;
  readonly target_case_id: string | null;
  readonly target_correlation_id: string;
  readonly target_idempotency_key: string;
}
type Happened = Pick<SupportEvent, 'event_type'> & Partial<SupportEvent>;

const operations = {
  internal_note: 'internal_note',
  reply_draft: 'reply_draft',
  status_changed: 'status',
  assignment_changed: 'assignment',
} as const;

/** Does something about a request once, however often it is asked for, and only if nobody else did anything meanwhile. */
function change(
  ctx: Ctx,
  args: Binding,
  isSound: boolean,
  describe: (request: SupportRequest) => { event: Happened; changes?: Partial<SupportRequest> },
) {
  const { db, me: actor_id } = ctx;
  requireOperator(db, actor_id, 'support.write');
  const { target_reason_code: reason_code, target_case_id: case_id, target_idempotency_key: idempotency_key } = args;
  const isKey = /^[A-Za-z0-9_.:-]{8,200}$/.test(idempotency_key);
  if (!isSound || !isKey || !isReason(reason_code) || !isCase(case_id)) fail('VALIDATION_ERROR', '22023');
  const request = findRequest(db, args.target_ticket_id);
  const wish = JSON.stringify(args);
  const earlier = db(support_events).find({ actor_id, idempotency_key });
  if (earlier)
    return earlier.wish === wish ? answerDesk(ctx, toReceipt(request, earlier)) : fail('IDEMPOTENCY_MISMATCH');
  if (args.target_expected_revision !== String(request.revision)) fail('REVISION_CONFLICT');
  if (request.status === 'merged') fail('FORBIDDEN', '42501');
  const revision = request.revision + 1;
  const { event, changes } = describe(request);
  const [changed] = db(support_requests).update(
    { id: request.id },
    { ...changes, revision, updated_at: currentTime() },
  );
  const done = db(support_events).insert({
    request_id: request.id,
    revision,
    actor_id,
    reason_code,
    case_id,
    idempotency_key,
    wish,
    ...event,
    correlation_id: args.target_correlation_id,
  });
  db(operator_audit).insert({
    actor_id,
    action_type: reason_code,
    target_type: 'support_ticket',
    target_id: request.id,
    correlation_id: args.target_correlation_id,
  });
  return answerDesk(ctx, toReceipt(changed!, done));
}

function toReceipt({ id, revision, status, assignee_id }: SupportRequest, event: SupportEvent) {
  return {
    ticketId: id,
    operation: operations[event.event_type],
    revision: String(revision),
    appliedRevision: String(event.revision),
    entryId: toEntry(event).entryId,
    status,
    assigneeId: assignee_id,
    deliveryState: event.event_type === 'reply_draft' ? 'awaiting_configuration' : null,
  };
}

const isBody = (body: string) => body.trim() !== '' && Array.from(body).length <= longestBody && !body.includes('\0');

export const append_root_support_internal_note_v1 = rpc({ ...binding, target_body: text }, (ctx, args) =>
  change(ctx, args, isBody(args.target_body), () => ({
    event: { event_type: 'internal_note', body: args.target_body },
  })),
);

export const save_root_support_reply_draft_v1 = rpc({ ...binding, target_body: text }, (ctx, args) =>
  change(ctx, args, isBody(args.target_body), () => ({ event: { event_type: 'reply_draft', body: args.target_body } })),
);

const settable = ['open', 'pending', 'resolved', 'closed'] as const;

export const set_root_support_status_v1 = rpc({ ...binding, target_status: text }, (ctx, args) => {
  const status = settable.find(one => one === args.target_status);
  return change(ctx, args, status !== undefined, request => ({
    event: { event_type: 'status_changed', status_before: request.status, status_after: status! },
    changes: {
      status: status!,
      ...(status !== 'closed' && { resolved_at: status === 'resolved' ? currentTime() : null }),
    },
  }));
});

/** Only those who may answer requests can be given one. */
export const assign_root_support_ticket_v1 = rpc({ ...binding, target_assignee_id: uuid.null }, (ctx, args) => {
  const assignee_id = args.target_assignee_id;
  const isSound = assignee_id === null || permissionsOf(ctx.db, assignee_id).has('support.write');
  return change(ctx, args, isSound, request => ({
    event: { event_type: 'assignment_changed', assignee_before: request.assignee_id, assignee_after: assignee_id },
    changes: { assignee_id },
  }));
});
