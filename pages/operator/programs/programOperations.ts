import type { Fresh } from '#business/contract/businessCalls.ts';
import { callInSession } from '#business/contract/callInSession.ts';
import { type Field, id, list, one, record } from '#business/contract/fields.ts';
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { getAccountSessionKey } from '#core/backend/sessionBinding.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import {
  type AskableField,
  application,
  negotiation,
  type Offer,
  type OfferTerms,
  type ProgramApplication,
  type ProgramNegotiation,
  type ProgramPermission,
  type ProgramReview,
  review,
} from './programRecords.ts';

export const pageLength = 25;

/** What operators decide about an application that they are reading. */
export type ReviewDecision = 'request_info' | 'reject' | 'advance_to_negotiation';

/** What a change is about, and by which id the backend knows it again. */
export interface ProgramChange {
  readonly applicationId: string;
  /** Of the application as the operator saw it. */
  readonly revision: number;
  readonly requestId: string;
}

interface Written {
  /** For the applicant. */
  readonly reason: string;
  readonly note: string;
}

const refusals = {
  unreadable: failure('INVALID_RESPONSE', 'A reply about program applications could not be used.'),
  unconfirmed: failure('MFA_REQUIRED', 'The operator could not be confirmed.'),
};

const permission = one('programs.review', 'programs.negotiate', 'programs.verify_social', 'programs.approve_contract');

/** How operators work on the applications of partners. Refusals have the backend's own codes. */
export function createProgramOperations({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  async function call<Data>(
    operation: string,
    procedure: string,
    args: object,
    data: Field<Data>,
  ): Promise<ServiceResult<Fresh<Data>>> {
    const client = getClient();
    const key = client && getAccountSessionKey((await client.auth.getSession()).data.session);
    const [subject, session] = key?.split(':') ?? [];
    const envelope = record({
      ...{ schemaVersion: one(1), source: one('rootProgramOperations'), operation: one(operation) },
      data,
    });
    const named = { ...args, expected_subject_id: subject, expected_session_id: session };
    const answer = await callInSession(getClient, procedure, named, envelope);
    return answer.ok ? { ok: true, data: { data: answer.data.data.data as Data, until: answer.data.until } } : answer;
  }

  /** For some changes the backend wants to be sure once more that it is the operator who asks. */
  async function change<Data>(
    operation: string,
    procedure: string,
    permission: ProgramPermission,
    { applicationId, revision, requestId }: ProgramChange,
    wish: object,
    data: Field<Data>,
  ): Promise<ServiceResult<Fresh<Data>>> {
    const send = (stepUp: string | null) =>
      call(
        operation,
        procedure,
        {
          ...{ ...wish, target_application_id: applicationId, target_expected_revision: revision },
          ...{ target_idempotency_key: requestId, target_step_up_challenge_id: stepUp },
        },
        about(applicationId, data),
      );
    const first = await send(null);
    if (first.ok || first.error.code !== 'STEP_UP_REQUIRED') return first;
    const created = await ask(
      getClient,
      client => client.rpc('create_privileged_step_up', { action_key: permission }),
      refusals.unreadable,
      (reply: unknown) => (isUuid(reply) ? reply : undefined),
    );
    if (!created.ok) return created;
    const confirmed = await ask(
      getClient,
      client => client.rpc('confirm_privileged_step_up', { challenge_id: created.data }),
      refusals.unconfirmed,
      (reply: unknown) => reply === true || undefined,
    );
    return confirmed.ok ? send(created.data) : confirmed;
  }

  const reviewing = (
    operation: string,
    procedure: string,
    given: ProgramChange,
    { reason, note }: Written,
    wish = {},
  ) =>
    change(
      ...([operation, procedure, 'programs.review', given] as const),
      { ...wish, target_public_reason: reason, target_internal_note: note || null },
      review,
    );

  /** What is done about terms is answered with the application as it is then. */
  const negotiating = async (operation: string, procedure: string, given: ProgramChange, wish: object) =>
    change(
      ...([operation, procedure, 'programs.negotiate', given, wish] as const),
      record({ application: negotiation, outcome: one('committed') }),
    );

  return {
    /** What the person may do about applications. */
    async readPermissions(): Promise<ServiceResult<Fresh<readonly string[]>>> {
      const context = record({ permissions: list(permission, 4) });
      const answer = await call('context', 'get_root_program_operations_context_v1', {}, context);
      return answer.ok ? { ok: true, data: { ...answer.data, data: answer.data.data.permissions } } : answer;
    },

    /** Who waits longest comes first. */
    listReviews: (
      afterId: string | null,
      limit = pageLength,
    ): Promise<ServiceResult<Fresh<readonly ProgramApplication[]>>> =>
      call(
        ...(['reviewQueue', 'list_root_program_review_queue_v1'] as const),
        { target_after_id: afterId, target_limit: limit },
        list(application, 100),
      ),

    readReview: (applicationId: string): Promise<ServiceResult<Fresh<ProgramReview>>> =>
      call(
        ...(['reviewDetail', 'get_root_program_review_application_v1'] as const),
        { target_application_id: applicationId },
        about(applicationId, review),
      ),

    startReview: (given: ProgramChange, written: Written): Promise<ServiceResult<Fresh<ProgramReview>>> =>
      reviewing('startReview', 'start_root_program_review_v1', given, written),

    decide: (
      given: ProgramChange,
      decision: ReviewDecision,
      written: Written,
      fields: readonly AskableField[],
    ): Promise<ServiceResult<Fresh<ProgramReview>>> =>
      reviewing('reviewApplication', 'review_root_program_application_v1', given, written, {
        ...{ target_decision: decision, target_requested_fields: decision === 'request_info' ? fields : [] },
      }),

    /** Asks for advice about what the applicant tells now. */
    requestAnalysis: (given: ProgramChange, snapshotId: string): Promise<ServiceResult> =>
      change(
        ...(['enqueueAnalysis', 'enqueue_root_program_analysis_v1', 'programs.review', given] as const),
        { target_snapshot_id: snapshotId },
        record({ receipt: record({ applicationId: id }) }),
      ),

    listNegotiations: (
      afterId: string | null,
      limit = pageLength,
    ): Promise<ServiceResult<Fresh<readonly ProgramApplication[]>>> =>
      call(
        ...(['negotiationQueue', 'list_root_program_negotiation_queue_v1'] as const),
        { target_after_id: afterId, target_limit: limit },
        list(application, 100),
      ),

    readNegotiation: (applicationId: string): Promise<ServiceResult<Fresh<ProgramNegotiation>>> =>
      call(
        ...(['negotiationDetail', 'get_root_program_negotiation_v1'] as const),
        { target_application_id: applicationId },
        about(applicationId, negotiation),
      ),

    createOffer: (given: ProgramChange, offer: OfferTerms): Promise<ServiceResult> =>
      negotiating('createOffer', 'create_root_program_offer_v1', given, { target_offer: offer }),

    /** Exactly the offer that the operator has read. */
    acceptOffer: (given: ProgramChange, { id, digest }: Pick<Offer, 'id' | 'digest'>): Promise<ServiceResult> =>
      negotiating('acceptOffer', 'accept_root_program_offer_v1', given, {
        ...{ target_offer_id: id, target_offer_digest: digest },
      }),

    reopenTerms: (given: ProgramChange, reason: string): Promise<ServiceResult> =>
      negotiating('reopenTerms', 'reopen_root_program_terms_v1', given, { target_reason: reason }),
  };
}

interface Subject {
  readonly id?: string;
  readonly application?: { readonly id: string };
  readonly receipt?: { readonly applicationId: string };
}

/** An answer about another application is none. */
function about<Data>(applicationId: string, read: Field<Data>): Field<Data> {
  return (value, path) => {
    const found = read(value, path);
    const { id, application, receipt } = found as Subject;
    const subject = application?.id ?? receipt?.applicationId ?? id;
    if (subject !== applicationId) throw new TypeError(`${path} should be about ${applicationId}`);
    return found;
  };
}

export type ProgramOperations = ReturnType<typeof createProgramOperations>;

export const programOperations: ProgramOperations = createProgramOperations(serviceBackend);
