import type { Fresh } from '#business/contract/businessCalls.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { list, one, record } from '#core/values/replyFields.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { createProgramOperationsClient, type ProgramChange } from './programOperationsClient.ts';
import {
  type AskableField,
  negotiation,
  type Offer,
  type OfferTerms,
  programPermissions,
  review,
} from './programRecords.ts';

/** What operators decide about an application that they are reading. */
export type ApplicationDecision = 'request_info' | 'reject' | 'advance_to_negotiation';

interface Written {
  /** For the applicant. */
  readonly reason: string;
  readonly note: string;
}

const permissions = list(one(...programPermissions), 4);

/** How operators work on the applications of partners. Refusals have the backend's own codes. */
export function createProgramOperations({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const { execute, change, listQueue, readOne } = createProgramOperationsClient(getClient);

  const reviewing = (
    operation: string,
    procedure: string,
    given: ProgramChange,
    { reason, note }: Written,
    wish = {},
  ) =>
    change(operation, procedure, 'programs.review', given, {
      ...wish,
      target_public_reason: reason,
      target_internal_note: note || null,
    });

  const negotiating = (
    operation: string,
    procedure: string,
    given: ProgramChange,
    wish: Readonly<Record<string, unknown>>,
  ) => change(operation, procedure, 'programs.negotiate', given, wish);

  return {
    /** What the person may do about applications. */
    async readPermissions(): Promise<ServiceResult<Fresh<readonly string[]>>> {
      const context = record({ permissions });
      const answer = await execute('context', 'get_root_program_operations_context_v1', {}, context);
      return answer.ok ? { ok: true, data: { ...answer.data, data: answer.data.data.permissions } } : answer;
    },

    /** Who waits longest comes first. */
    listReviews: listQueue('reviewQueue', 'list_root_program_review_queue_v1'),
    readReview: readOne('reviewDetail', 'get_root_program_review_application_v1', review),

    startReview: (given: ProgramChange, written: Written): Promise<ServiceResult> =>
      reviewing('startReview', 'start_root_program_review_v1', given, written),

    reviewApplication: (
      given: ProgramChange,
      decision: ApplicationDecision,
      written: Written,
      fields: readonly AskableField[],
    ): Promise<ServiceResult> =>
      reviewing('reviewApplication', 'review_root_program_application_v1', given, written, {
        target_decision: decision,
        target_requested_fields: decision === 'request_info' ? fields : [],
      }),

    /** Asks for advice about what the applicant tells now. */
    enqueueAnalysis: (given: ProgramChange, snapshotId: string): Promise<ServiceResult> =>
      change('enqueueAnalysis', 'enqueue_root_program_analysis_v1', 'programs.review', given, {
        target_snapshot_id: snapshotId,
      }),

    listNegotiations: listQueue('negotiationQueue', 'list_root_program_negotiation_queue_v1'),
    readNegotiation: readOne('negotiationDetail', 'get_root_program_negotiation_v1', negotiation),

    createOffer: (given: ProgramChange, offer: OfferTerms): Promise<ServiceResult> =>
      negotiating('createOffer', 'create_root_program_offer_v1', given, { target_offer: offer }),

    /** Exactly the offer that the operator has read. */
    acceptOffer: (given: ProgramChange, { id, digest }: Pick<Offer, 'id' | 'digest'>): Promise<ServiceResult> =>
      negotiating('acceptOffer', 'accept_root_program_offer_v1', given, {
        target_offer_id: id,
        target_offer_digest: digest,
      }),

    reopenTerms: (given: ProgramChange, reason: string): Promise<ServiceResult> =>
      negotiating('reopenTerms', 'reopen_root_program_terms_v1', given, { target_reason: reason }),
  };
}

export type ProgramOperations = ReturnType<typeof createProgramOperations>;

export const programOperations: ProgramOperations = createProgramOperations(serviceBackend);
