import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import {
  parseVerificationRequest,
  type VerificationRequest,
  type VerificationRequestInput,
  type VerificationStatus,
  type VerificationTarget,
} from './verificationRequest.ts';

const refusals = {
  list: failure('VERIFICATION_FAILED', 'Verification status could not be loaded.'),
  apply: failure('VERIFICATION_REQUEST_FAILED', 'Verification request could not be submitted.'),
  queue: failure('VERIFICATION_QUEUE_FAILED', 'Verification review queue is unavailable.'),
  review: failure('VERIFICATION_REVIEW_FAILED', 'Verification review could not be completed.'),
  reason: failure('VALIDATION_ERROR', 'A review reason of at least 10 characters is required.'),
};

/** In characters. */
export const shortestReviewReason = 10;

/** The latest first. */
const toRequests = (rows: unknown): VerificationRequest[] =>
  (Array.isArray(rows) ? rows : [])
    .flatMap(row => parseVerificationRequest(row) ?? [])
    .sort((one, other) => other.requestedAt.localeCompare(one.requestedAt));

/** The backend decides who may ask for a community, and who reviews. */
export function createVerificationService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    list(target: VerificationTarget): Promise<ServiceResult<readonly VerificationRequest[]>> {
      return ask(
        getClient,
        client =>
          target.kind === 'profile'
            ? client.rpc('get_own_profile_verification_requests')
            : client.rpc('get_community_verification_requests', { target_community_id: target.id }),
        refusals.list,
        toRequests,
      );
    },

    apply(
      target: VerificationTarget,
      { category, reason, officialLinks, supportingText }: VerificationRequestInput,
    ): Promise<ServiceResult<VerificationRequest>> {
      const application = {
        request_category: category,
        request_reason: reason,
        request_links: officialLinks,
        request_supporting_text: supportingText || null,
      };
      const type = category === 'creator' ? 'creator_verified' : 'verified_user';
      return ask(
        getClient,
        client =>
          target.kind === 'profile'
            ? client.rpc('request_profile_verification', { request_type: type, ...application })
            : client.rpc('request_community_verification', { target_community_id: target.id, ...application }),
        refusals.apply,
        parseVerificationRequest,
      );
    },

    /** For reviewers. */
    listReviewQueue: (): Promise<ServiceResult<readonly VerificationRequest[]>> =>
      ask(
        getClient,
        client => client.rpc('list_verification_review_requests', { request_status: null }),
        refusals.queue,
        toRequests,
      ),

    async review(
      { id, targetType }: Pick<VerificationRequest, 'id' | 'targetType'>,
      status: Exclude<VerificationStatus, 'pending'>,
      reason: string,
    ): Promise<ServiceResult<VerificationRequest>> {
      if (reason.trim().length < shortestReviewReason) return refusals.reason;
      const decision = { target_type: targetType, target_request_id: id, next_status: status, review_reason: reason };
      return ask(
        getClient,
        client => client.rpc('review_verification_request', decision),
        refusals.review,
        parseVerificationRequest,
      );
    },
  };
}

export const verificationService = createVerificationService(serviceBackend);
