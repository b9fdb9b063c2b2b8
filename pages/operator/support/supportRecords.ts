import { countCharacters } from '#core/values/countCharacters.ts';
import {
  digest,
  type Field,
  fitting,
  flag,
  id,
  instant,
  list,
  one,
  optional,
  type RecordOf,
  record,
  text,
  type ValueOf,
  written,
} from '#core/values/replyFields.ts';

export const settableStatuses = ['open', 'pending', 'resolved', 'closed'] as const;
const status = one(...settableStatuses, 'merged');
export type SettableStatus = (typeof settableStatuses)[number];
export type TicketStatus = ValueOf<typeof status>;

export const priorities = ['low', 'normal', 'high', 'urgent'] as const;

/** Large enough for every count of the backend, so it comes as a text. */
const count = written('a count', value => /^(0|[1-9]\d{0,29})$/.test(value));

/** How often something has happened to a request. It may be larger than a number can say exactly. */
const revision = written(
  'a revision',
  value => /^(0|[1-9]\d{0,18})$/.test(value) && BigInt(value) <= 9_223_372_036_854_775_807n,
);
export const isAfter = (one: string, other: string) => BigInt(one) > BigInt(other);

const item = record({ id, label: text(1_000), detail: text(1_000), status, createdAt: instant });
export type RequestItem = ValueOf<typeof item>;

const priorityWords: ReadonlyMap<string, (typeof priorities)[number]> = new Map([
  ...priorities.map(one => [one, one] as const),
  ['critical', 'urgent'],
  ['medium', 'normal'],
]);

/** "Billing · high": the last word is the priority. */
export function readDetail(detail: string) {
  const parts = detail.split(' · ');
  const priority = priorityWords.get(parts.at(-1)!.toLowerCase());
  return { category: priority ? parts.slice(0, -1).join(' · ') : detail, priority };
}

const cursor = record({ createdAt: instant, id: text(200) });
export type RequestCursor = ValueOf<typeof cursor>;

export const requestPage = record({ items: list(item, 50), hasMore: flag, nextCursor: optional(cursor) });
export type RequestPage = ValueOf<typeof requestPage>;

export const requestCounts = record({
  total: count,
  open: count,
  pending: count,
  resolved: count,
  closed: count,
  merged: optional(count),
});
export type RequestCounts = ValueOf<typeof requestCounts>;

const entryKinds = {
  opening_message: 'opening_message',
  internal_note: 'internal_note',
  reply_draft: 'customer_reply_draft',
} as const;

const event = {
  id,
  revision,
  actorKind: one('staff', 'system', 'intake'),
  actorId: optional(id),
  createdAt: instant,
  eventType: one(
    'opening_message',
    'internal_note',
    'reply_draft',
    'status_changed',
    'assignment_changed',
    'team_routed',
  ),
  entryId: optional(id),
  entryKind: optional(one(...Object.values(entryKinds))),
  statusBefore: optional(status),
  statusAfter: optional(status),
};
export type SupportTimelineEntry = RecordOf<typeof event>;

const hasItsEntry = ({ eventType, entryKind, entryId, ...rest }: SupportTimelineEntry) =>
  entryKind === (entryKinds[eventType as keyof typeof entryKinds] ?? null) &&
  (entryId === null) === (entryKind === null) &&
  (eventType !== 'status_changed' || (rest.statusBefore !== null && rest.statusAfter !== null)) &&
  (rest.actorKind !== 'staff' || rest.actorId !== null);

const timeline = fitting(
  record({
    items: list(fitting(record(event), 'an event with its entry', hasItsEntry), 50),
    hasMore: flag,
    nextBeforeRevision: optional(revision),
  }),
  'the newest first',
  ({ items, hasMore, nextBeforeRevision }) =>
    items.every((one, at) => at === 0 || isAfter(items[at - 1]!.revision, one.revision)) &&
    nextBeforeRevision === (hasMore ? (items.at(-1)?.revision ?? '') : null),
);

const ticket = {
  reference: text(200),
  subject: text(1_000),
  category: text(1_000),
  priority: one(...priorities),
  status,
  requesterId: optional(id),
  assigneeId: optional(id),
  createdAt: instant,
};

const conversation = (ticketId: string) => ({
  ticket: record({ id: one(ticketId), ...ticket }),
  revision,
  actions: record({ internalNote: flag, replyDraft: flag, changeStatus: flag, assign: flag }),
  timeline,
});
export type SupportConversation = RecordOf<ReturnType<typeof conversation>>;

export const conversationOf = (ticketId: string): Field<SupportConversation> =>
  fitting(
    record(conversation(ticketId)),
    'no older than its events',
    ({ revision, timeline: { items } }) => !items[0] || !isAfter(items[0].revision, revision),
  );

/** Addresses and numbers are masked in it. */
const preview = record({
  text: written('500 characters at most', value => countCharacters(value) <= 500),
  truncated: flag,
});
export type SupportEntryPreview = ValueOf<typeof preview>;

export const previewOf = (ticketId: string, entryId: string) =>
  record({ ticketId: one(ticketId), entryId: one(entryId), preview });

const deliveryReasons = [
  'EMAIL_DELIVERY_DISABLED',
  'EMAIL_TEMPLATE_BINDING_INVALID',
  'EMAIL_SUPPORT_BINDING_INVALID',
  'EMAIL_RECIPIENT_CHANGED',
  'EMAIL_CONTEXT_STALE',
  'EMAIL_MESSAGE_EXPIRED',
  'EMAIL_SUPPRESSED',
  'EMAIL_RECONCILIATION_REQUIRED',
  'EMAIL_DELIVERY_UNAVAILABLE',
] as const;

/** How an answer fares on its way. That it has arrived is never known. */
const delivery = record({
  state: one(
    'queued',
    'processing',
    'submitting',
    'accepted',
    'retry_scheduled',
    'delivery_unknown',
    'suppressed',
    'failed',
    'cancelled',
  ),
  reasonCode: optional(one(...deliveryReasons)),
  readiness: record({
    state: one('not_evaluated', 'awaiting_configuration'),
    reasonCode: optional(one(...deliveryReasons)),
  }),
});
export type SupportReplyDelivery = ValueOf<typeof delivery>;

const longestReply = 5_000;
const review = record({
  body: written('a whole reply', value => value !== '' && countCharacters(value) <= longestReply),
  replySha256: digest,
  recipientVersion: digest,
});

const savedReply = (ticketId: string, entryId: string) => ({
  ticketId: one(ticketId),
  draftEntryId: one(entryId),
  conversationRevision: revision,
  review: optional(review),
  eligibility: record({
    canQueue: flag,
    reasonCode: one(
      'READY',
      'ALREADY_QUEUED',
      'DRAFT_UNAVAILABLE',
      'SOURCE_ORIGIN_UNAVAILABLE',
      'REPLY_CONTENT_UNSAFE',
    ),
  }),
  queued: optional(record({ queuedAt: instant })),
  delivery: optional(delivery),
});
/** An answer as the person who asked will get it. */
export type SavedReplyDelivery = RecordOf<ReturnType<typeof savedReply>>;

/** Characters that nobody sees, or that turn others round. */
const unsafe = /[^\P{Cc}\t\n\r]|[\u200e\u200f\u202a-\u202e\u2066-\u2069]/u;

export const savedReplyOf = (ticketId: string, entryId: string): Field<SavedReplyDelivery> =>
  fitting(
    record(savedReply(ticketId, entryId)),
    'a reply that fits what may be done with it',
    ({ review, eligibility: { canQueue, reasonCode }, queued, delivery }) =>
      canQueue === (reasonCode === 'READY') &&
      (!canQueue || (review !== null && queued === null)) &&
      (reasonCode !== 'ALREADY_QUEUED' || queued !== null) &&
      (delivery === null || queued !== null) &&
      (!review || !unsafe.test(review.body) || reasonCode === 'REPLY_CONTENT_UNSAFE'),
  );

export const receiptOf = (ticketId: string, operation: string) =>
  fitting(
    record({ ticketId: one(ticketId), operation: one(operation), revision, appliedRevision: revision }),
    'no newer than the request',
    receipt => !isAfter(receipt.appliedRevision, receipt.revision),
  );

/** An answer as the operator has read it when they send it. */
interface ReviewedReply {
  readonly draftEntryId: string;
  readonly replySha256: string;
  readonly recipientVersion: string;
}

/** Only the receipt for just that answer counts. It may have been sent before, also to another address. */
export const sendingOf = (
  ticketId: string,
  expectedRevision: string,
  { draftEntryId, replySha256, recipientVersion }: ReviewedReply,
  requestId: string,
) =>
  record({
    operation: one('reply_queue'),
    receipt: fitting(
      record({
        ticketId: one(ticketId),
        draftEntryId: one(draftEntryId),
        requestId: one(requestId),
        expectedRevision: one(expectedRevision),
        reviewedReplySha256: one(replySha256),
        reviewedRecipientVersion: one(recipientVersion),
        recipientVersion: digest,
        queuedAtRevision: revision,
        alreadyQueued: flag,
      }),
      'sent as it was read',
      told =>
        told.alreadyQueued ||
        (told.recipientVersion === recipientVersion && told.queuedAtRevision === expectedRevision),
    ),
    projection: record({ delivery: optional(delivery) }),
  });
