import type { SupabaseClient } from '@supabase/supabase-js';
import type { ServiceResult } from '#core/values/serviceResult.ts';

const PROGRAM_APPLICATION_ERROR_CODES = [
  'SESSION_INVALID',
  'ACCOUNT_INACTIVE',
  'NOT_FOUND',
  'FORBIDDEN',
  'REVISION_CONFLICT',
  'OPEN_APPLICATION_EXISTS',
  'POLICY_VERSION_UNAVAILABLE',
  'IDEMPOTENCY_MISMATCH',
  'INVALID_TRANSITION',
  'VALIDATION_ERROR',
  'INTAKE_UNAVAILABLE',
  'MFA_REQUIRED',
  'STEP_UP_REQUIRED',
  'POLICY_PENDING',
  'INFORMATION_REQUEST_CONFLICT',
  'ANALYSIS_UNAVAILABLE',
  'LEASE_INVALID',
  'OFFER_SUPERSEDED',
  'OFFER_EXPIRED',
  'TERMS_CHANGED',
  'CHALLENGE_INVALID',
  'CHALLENGE_EXPIRED',
  'ATTEMPTS_EXHAUSTED',
  'RATE_LIMITED',
  'NONCE_INVALID',
  'OWNERSHIP_CONFLICT',
  'PROVIDER_UNAVAILABLE',
  'VERIFICATION_REQUIRED',
  'LEGAL_APPROVAL_REQUIRED',
  'LEGAL_LOCALE_UNAVAILABLE',
  'COMPANY_AUTHORITY_REQUIRED',
  'CONTRACT_CONTEXT_STALE',
  'CONTRACT_DOCUMENT_UNAVAILABLE',
  'CONTRACT_DOCUMENT_SUPERSEDED',
  'CONTRACT_INTEGRITY_FAILED',
  'CONTRACT_ALREADY_ACCEPTED',
  'CONTRACT_DRAFT_UNAVAILABLE',
  'CONTRACT_OUTPUT_INVALID',
  'CONTRACT_REVIEW_REQUIRED',
] as const;

export type ProgramApplicationErrorCode =
  (typeof PROGRAM_APPLICATION_ERROR_CODES)[number] | 'SERVER_ERROR' | 'NETWORK_ERROR';

/** Sent without their prefix `target_`. */
type Parameters = Readonly<Record<string, unknown>>;

interface PageRequest {
  /** The last one of the page before. */
  readonly afterId?: string | null;
  readonly limit?: number;
}

interface ReviewNotes {
  readonly publicReason: string;
  readonly internalNote: string;
}

interface ReviewDecision extends ReviewNotes {
  readonly decision: string;
  readonly requestedFields?: readonly string[];
}

interface SocialObservation {
  readonly challengeId: string;
  readonly observedNonceDigest: string;
  readonly observedAccount: string;
  readonly observedRecipient: string;
  readonly evidenceReference: string;
}

interface ContractDraftRequest {
  readonly templateId: string;
  readonly authorityId: string;
  readonly uiLocale: string;
}

/** Names the exact text that somebody has read, so that nobody agrees to another. */
interface ReadContract {
  readonly documentId: string;
  readonly documentVersion: string | number;
  readonly documentDigest: string;
  readonly contextDigest: string;
}

interface ContractReview extends ReadContract {
  readonly decision: string;
  readonly reason: string;
}

interface ContractAcceptance extends ReadContract {
  readonly approvalId: string;
  readonly documentLocale: string;
  readonly uiLocale: string;
  readonly explicitAcceptance: boolean;
}

/**
 * The partnership programmes: applications, their review, offers, proofs of social accounts and contracts. Every write
 * names the `revision` that was read last and a `key` of its own, by which a repetition is known; some take the `stepUp`
 * with which the person has just confirmed who they are. Answers come as the backend gives them.
 */
export function createProgramApplicationClient(client: Pick<SupabaseClient, 'rpc'>) {
  async function call(procedure: string, parameters: Parameters = {}): Promise<ServiceResult> {
    const sent = Object.fromEntries(Object.entries(parameters).map(([name, value]) => [`target_${name}`, value]));
    try {
      const { data, error, status } = await client.rpc(procedure, sent);
      return error ? refuse(status === 0 ? 'NETWORK_ERROR' : codeOf(error)) : { ok: true, data };
    } catch {
      return refuse('NETWORK_ERROR');
    }
  }

  const list = (procedure: string, { afterId = null, limit }: PageRequest, usualLimit = 50) =>
    call(procedure, { after_id: afterId, limit: limit ?? usualLimit });
  const read = (procedure: string, application: string, more: Parameters = {}) =>
    call(procedure, { application_id: application, ...more });
  const write = (procedure: string, application: string, revision: number, key: string, more: Parameters = {}) =>
    read(procedure, application, { ...more, expected_revision: revision, idempotency_key: key });
  const decide = (
    procedure: string,
    application: string,
    revision: number,
    key: string,
    stepUp: string | null,
    more: Parameters,
  ) => write(procedure, application, revision, key, { ...more, step_up_challenge_id: stepUp });

  return {
    getProgramIntakeStatus: () => call('get_program_intake_status'),
    createProgramDraft: (input: object, key: string) =>
      call('create_program_application_draft', { input, idempotency_key: key }),
    updateProgramDraft: (application: string, input: object, revision: number, key: string) =>
      write('update_program_application_draft', application, revision, key, { input }),
    submitProgramApplication: (input: object, key: string) =>
      call('submit_program_application', { input, idempotency_key: key }),
    submitProgramDraft: (application: string, revision: number, key: string) =>
      write('submit_program_application_draft', application, revision, key),
    listMyProgramApplications: (page: PageRequest = {}) => list('list_my_program_applications', page),
    getMyProgramApplication: (application: string) => read('get_my_program_application', application),
    getMyProgramDashboard: (application: string) => read('get_my_program_dashboard', application),
    withdrawProgramApplication: (application: string, revision: number, key: string) =>
      write('withdraw_program_application', application, revision, key),
    provideProgramInformation: (application: string, requestId: string, patch: object, revision: number, key: string) =>
      write('provide_program_information', application, revision, key, { request_id: requestId, patch }),

    listProgramReviewQueue: (page: PageRequest = {}) => list('list_program_review_applications', page),
    getProgramReviewApplication: (application: string) => read('get_program_review_application', application),
    startProgramReview: (
      application: string,
      { publicReason, internalNote }: ReviewNotes,
      revision: number,
      key: string,
      stepUp: string | null = null,
    ) =>
      decide('start_program_review', application, revision, key, stepUp, {
        public_reason: publicReason,
        internal_note: internalNote,
      }),
    reviewProgramApplication: (
      application: string,
      { decision, requestedFields = [], publicReason, internalNote }: ReviewDecision,
      revision: number,
      key: string,
      stepUp: string | null = null,
    ) =>
      decide('review_program_application', application, revision, key, stepUp, {
        decision,
        requested_fields: requestedFields,
        public_reason: publicReason,
        internal_note: internalNote,
      }),
    enqueueProgramAnalysis: (
      application: string,
      snapshotId: string,
      revision: number,
      key: string,
      stepUp: string | null = null,
    ) => decide('enqueue_program_analysis', application, revision, key, stepUp, { snapshot_id: snapshotId }),

    getProgramCommercial: (application: string) => read('get_program_commercial', application),
    listProgramCommercialQueue: (page: PageRequest = {}) => list('list_program_commercial_queue', page),
    createProgramOffer: (
      application: string,
      offer: object,
      revision: number,
      key: string,
      stepUp: string | null = null,
    ) => decide('create_program_offer', application, revision, key, stepUp, { offer }),
    acceptProgramOffer: (
      application: string,
      offerId: string,
      offerDigest: string,
      revision: number,
      key: string,
      stepUp: string | null = null,
    ) =>
      decide('accept_program_offer', application, revision, key, stepUp, {
        offer_id: offerId,
        offer_digest: offerDigest,
      }),
    reopenProgramTerms: (
      application: string,
      reason: string,
      revision: number,
      key: string,
      stepUp: string | null = null,
    ) => decide('reopen_program_terms', application, revision, key, stepUp, { reason }),

    getProgramSocialEvidence: (application: string) => read('get_program_social_evidence', application),
    amendProgramSocialProfiles: (
      application: string,
      profiles: readonly unknown[],
      reason: string,
      revision: number,
      key: string,
    ) => write('amend_program_social_profiles', application, revision, key, { profiles, reason }),
    issueProgramSocialChallenge: (
      application: string,
      canonicalAccount: string,
      regenerate: boolean,
      revision: number,
      key: string,
    ) =>
      write('issue_program_social_challenge', application, revision, key, {
        canonical_account: canonicalAccount,
        regenerate,
      }),
    verifyProgramSocialChallenge: (
      application: string,
      observation: SocialObservation,
      revision: number,
      key: string,
      stepUp: string | null = null,
    ) =>
      decide('verify_program_social_challenge', application, revision, key, stepUp, {
        challenge_id: observation.challengeId,
        observed_nonce_digest: observation.observedNonceDigest,
        observed_account: observation.observedAccount,
        observed_recipient: observation.observedRecipient,
        evidence_reference: observation.evidenceReference,
      }),

    getProgramContract: (application: string) => read('get_program_contract', application),
    listProgramContractQueue: (page: PageRequest = {}) => list('list_program_contract_queue', page, 25),
    getProgramContractOptions: (application: string, uiLocale: string) =>
      read('get_program_contract_options', application, { ui_locale: uiLocale }),
    getProgramContractDocument: (application: string, documentId: string, uiLocale: string) =>
      read('get_program_contract_document', application, { document_id: documentId, ui_locale: uiLocale }),
    requestProgramContractDraft: (
      application: string,
      { templateId, authorityId, uiLocale }: ContractDraftRequest,
      revision: number,
      key: string,
      stepUp: string | null = null,
    ) =>
      decide('request_program_contract_draft', application, revision, key, stepUp, {
        template_id: templateId,
        authority_id: authorityId,
        ui_locale: uiLocale,
      }),
    reviewProgramContract: (
      application: string,
      { decision, reason, ...contract }: ContractReview,
      revision: number,
      key: string,
      stepUp: string | null = null,
    ) => decide('review_program_contract', application, revision, key, stepUp, { ...name(contract), decision, reason }),
    acceptProgramContract: (application: string, acceptance: ContractAcceptance, revision: number, key: string) =>
      write('accept_program_contract', application, revision, key, {
        ...name(acceptance),
        approval_id: acceptance.approvalId,
        document_locale: acceptance.documentLocale,
        ui_locale: acceptance.uiLocale,
        explicit_acceptance: acceptance.explicitAcceptance,
      }),
  };
}

const name = ({ documentId, documentVersion, documentDigest, contextDigest }: ReadContract): Parameters => ({
  document_id: documentId,
  document_version: documentVersion,
  document_digest: documentDigest,
  context_digest: contextDigest,
});

const refuse = (code: ProgramApplicationErrorCode): ServiceResult => ({ ok: false, error: { code, message: code } });

function codeOf({ message, code }: { message: string; code: string }): ProgramApplicationErrorCode {
  const known = PROGRAM_APPLICATION_ERROR_CODES.find(one => one === message);
  return known ?? (code === '42501' ? 'FORBIDDEN' : 'SERVER_ERROR');
}
