import type { Fresh } from '#business/contract/businessCalls.ts';
import { callInSession } from '#business/contract/callInSession.ts';
import { readPages } from '#business/contract/readPages.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { digestText } from '#core/values/digest.ts';
import { type Field, instant, one, optional, record } from '#core/values/replyFields.ts';
import { failure, renameRefusal, type ServiceResult } from '#core/values/serviceResult.ts';
import { contested } from '../center/sending.ts';
import {
  conversationOf,
  previewOf,
  type RequestCounts,
  type RequestCursor,
  type RequestPage,
  receiptOf,
  requestCounts,
  requestPage,
  type SavedReplyDelivery,
  type SettableStatus,
  type SupportConversation,
  type SupportEntryPreview,
  type SupportReplyDelivery,
  savedReplyOf,
  sendingOf,
} from './supportRecords.ts';

/** What operators do about a request. */
export type TicketChange =
  | { readonly operation: 'internal_note' | 'reply_draft'; readonly body: string }
  | { readonly operation: 'status'; readonly status: SettableStatus }
  | { readonly operation: 'assignment'; readonly assigneeId: string | null }
  /** Sends a saved reply as it was read. */
  | {
      readonly operation: 'reply_queue';
      readonly draftEntryId: string;
      readonly replySha256: string;
      readonly recipientVersion: string;
    };

/** A change with all that makes it the same when it is asked for again. */
export interface SupportWriteRequest {
  readonly ticketId: string;
  /** The request as the operator saw it. */
  readonly expectedRevision: string;
  readonly requestId: string;
  readonly caseId: string | null;
  readonly change: TicketChange;
}

interface Done {
  /** Of the request, with this change. */
  readonly revision?: string;
  /** How a reply fares that is on its way. */
  readonly delivery?: SupportReplyDelivery | null;
}

const unreadable = failure('INVALID_RESPONSE', 'A reply of the support desk doesn’t fit together.');

/** Of an answer that is to go out: nobody knows whether it does, and only the same may be asked for again. */
const doubts = { EMAIL_QUEUE_UNAVAILABLE: 'INVALID_RESPONSE', IDEMPOTENCY_MISMATCH: contested };

const fromDesk = <Data>(data: Field<Data>) => record({ schemaVersion: one(1), data });
const fromQueue = <Data>(data: Field<Data>) =>
  record({ schemaVersion: one(2), source: one('rootSupportReplyQueue'), data });
const fromLists = <Data>(data: Field<Data>) => record({ schemaVersion: one(2), source: one('support'), data });

/** How operators answer those who ask for help. Refusals have the backend's own codes. */
export function createRootSupportService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  async function call<Data>(
    procedure: string,
    args: object,
    read: Field<{ readonly data: Data }>,
    isChange = false,
  ): Promise<ServiceResult<Fresh<Data>>> {
    const answer = await callInSession(getClient, procedure, args, read, { isChange });
    return answer.ok ? { ok: true, data: { data: answer.data.data.data, until: answer.data.until } } : answer;
  }

  /** A change is done once, however often it is sent. */
  async function carryOut(write: SupportWriteRequest): Promise<ServiceResult<Fresh<Done>>> {
    const { ticketId, expectedRevision, requestId, caseId, change } = write;
    const binding = {
      target_ticket_id: ticketId,
      target_expected_revision: expectedRevision,
      target_case_id: caseId,
      target_correlation_id: requestId,
    };
    const act = (procedure: string, reason: string, wish: object) =>
      call(
        procedure,
        { ...binding, ...wish, target_reason_code: reason, target_idempotency_key: `root-support:${requestId}` },
        fromDesk((reply, path) => ({
          revision: receiptOf(ticketId, change.operation)(reply, path).appliedRevision,
        })),
        true,
      );
    switch (change.operation) {
      case 'internal_note':
        return act('append_root_support_internal_note_v1', 'support.note', { target_body: change.body });
      case 'reply_draft':
        return act('save_root_support_reply_draft_v1', 'support.reply_draft', { target_body: change.body });
      case 'status':
        return act('set_root_support_status_v1', 'support.status', { target_status: change.status });
      case 'assignment':
        return act('assign_root_support_ticket_v1', 'support.assignment', { target_assignee_id: change.assigneeId });
      case 'reply_queue':
        return renameRefusal(
          await call(
            'queue_root_support_reply_v2',
            {
              ...binding,
              target_request_id: requestId,
              target_reason_code: 'support.reply_queue',
              target_draft_entry_id: change.draftEntryId,
              target_reviewed_reply_sha256: change.replySha256,
              target_reviewed_recipient_version: change.recipientVersion,
            },
            fromQueue(
              (reply, path) => sendingOf(ticketId, expectedRevision, change, requestId)(reply, path).projection,
            ),
            true,
          ),
          doubts,
        );
    }
  }

  return {
    /** The newest first, 25 at a time. */
    listQueue: (after: RequestCursor | null): Promise<ServiceResult<Fresh<RequestPage>>> =>
      call(
        'list_root_operations_queue_v2',
        {
          target_source: 'support',
          target_limit: 25,
          target_cursor_created_at: after?.createdAt ?? null,
          target_cursor_id: after?.id ?? null,
        },
        fromLists(requestPage),
      ),

    searchSupport: (query: string): Promise<ServiceResult<Fresh<RequestPage>>> =>
      call('search_root_operations_support_v2', { target_query: query, target_limit: 20 }, fromLists(requestPage)),

    getCounts: (): Promise<ServiceResult<Fresh<RequestCounts>>> =>
      call('get_root_operations_counts_v2', { target_source: 'support' }, fromLists(requestCounts)),

    /** With as many pages of its events as are wanted, the latest first. */
    async getConversation(ticketId: string, pages = 1): Promise<ServiceResult<Fresh<SupportConversation>>> {
      const read = await readPages(pages, async before => {
        const answer = await call(
          'get_root_support_conversation_v1',
          { target_ticket_id: ticketId, target_before_revision: before, target_limit: 25 },
          fromDesk(conversationOf(ticketId)),
        );
        if (!answer.ok) return answer;
        const { data, until } = answer.data;
        return { ok: true, data: { data: { ...data, nextCursor: data.timeline.nextBeforeRevision }, until } };
      });
      if (!read.ok) return read;
      const [latest, ...older] = read.data?.data.pages ?? [];
      if (!latest || !read.data) return unreadable;
      const items = [latest, ...older].flatMap(({ timeline }) => timeline.items);
      const timeline = { ...(older.at(-1) ?? latest).timeline, items };
      return { ok: true, data: { data: { ...latest, timeline }, until: read.data.until } };
    },

    /** By when somebody should have answered. Null when there is no such time. */
    async readDeadline(ticketId: string): Promise<ServiceResult<Fresh<string | null>>> {
      const answer = await call(
        'get_root_operations_record_v2',
        { target_source: 'support', target_record_id: ticketId },
        fromLists(record({ id: one(ticketId), slaDueAt: optional(instant) })),
      );
      return answer.ok ? { ok: true, data: { ...answer.data, data: answer.data.data.slaDueAt } } : answer;
    },

    async getEntryPreview(ticketId: string, entryId: string): Promise<ServiceResult<Fresh<SupportEntryPreview>>> {
      const answer = await call(
        'get_root_support_entry_preview_v1',
        { target_ticket_id: ticketId, target_entry_id: entryId },
        fromDesk(previewOf(ticketId, entryId)),
      );
      return answer.ok ? { ok: true, data: { ...answer.data, data: answer.data.data.preview } } : answer;
    },

    async getSavedReplyDelivery(ticketId: string, entryId: string): Promise<ServiceResult<Fresh<SavedReplyDelivery>>> {
      const answer = await call(
        'get_root_support_reply_queue_v2',
        { target_ticket_id: ticketId, target_draft_entry_id: entryId },
        fromQueue(savedReplyOf(ticketId, entryId)),
      );
      const review = answer.ok ? answer.data.data.review : null;
      return review && (await digestText(review.body)) !== review.replySha256 ? unreadable : answer;
    },

    carryOut,
  };
}

export type RootSupportService = ReturnType<typeof createRootSupportService>;

export const rootSupportService: RootSupportService = createRootSupportService(serviceBackend);
