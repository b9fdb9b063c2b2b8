import type { Fresh } from '#business/contract/businessCalls.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { digestText } from '#core/values/digest.ts';
import {
  flag,
  id,
  instant,
  list,
  one,
  optional,
  type RecordOf,
  record,
  wholeNumber,
} from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { createProgramOperationsClient, type ProgramChange } from './programOperationsClient.ts';
import { applicationFields, longText } from './programRecords.ts';

const challenge = record({
  id,
  canonicalAccount: longText,
  recipientAccount: longText,
  methodVersion: longText,
  synthetic: flag,
  status: one('issued', 'consumed', 'revoked', 'exhausted', 'ownership_conflict'),
  expiresAt: instant,
  attemptsRemaining: wholeNumber(),
});

const verificationFields = {
  ...applicationFields,
  commercial: optional(
    record({ challenge: optional(challenge), capabilities: record({ canVerify: flag, canReadEvidence: flag }) }),
  ),
};
/** An application whose social account is being proven. */
export type ProgramVerification = RecordOf<typeof verificationFields>;
const verification = record(verificationFields);

const observation = record({
  evidenceId: id,
  applicationId: id,
  reference: longText,
  canonicalAccount: longText,
  recipientAccount: longText,
  outcome: one('verified', 'ownership_conflict'),
  createdAt: instant,
  proofValidUntil: instant,
  proofPolicyVersion: longText,
  synthetic: flag,
});

/** A message as the operator saw it. */
export interface SeenMessage {
  readonly observedAccount: string;
  readonly observedRecipient: string;
  /** The code in the message. */
  readonly observedNonce: string;
  /** Under which the message is kept. */
  readonly evidenceReference: string;
}

/** All of it but the code, which isn't kept anywhere. */
export type KeptMessage = Omit<SeenMessage, 'observedNonce'>;

/** The same with the digest of the code, of which nobody but the operator learns more. */
export interface ToldMessage extends KeptMessage {
  readonly observedNonceDigest: string;
}

const isNonce = (text: string) => /^[\da-f]{64}$/.test(text);
const isReference = (text: string) => /^[\w:-]{8,128}$/.test(text);

/** Of the code as it is written, not of the bytes that it spells. */
async function digestObservedNonce(nonce: string): Promise<string> {
  if (!isNonce(nonce)) throw new RangeError('VALIDATION_ERROR');
  return digestText(nonce);
}

/** Without what hides at the ends of a text that is copied. */
export async function hideNonce({ observedNonce, ...message }: SeenMessage): Promise<ToldMessage> {
  return { ...message, observedNonceDigest: await digestObservedNonce(observedNonce.trim()) };
}

export function checkMessage({ observedAccount, observedRecipient, observedNonce, evidenceReference }: SeenMessage) {
  const [nonce, reference] = [observedNonce.trim(), evidenceReference.trim()];
  return {
    isComplete:
      observedAccount.trim() !== '' && observedRecipient.trim() !== '' && isNonce(nonce) && isReference(reference),
    isWrongNonce: observedNonce !== '' && !isNonce(nonce),
    isWrongReference: evidenceReference !== '' && !isReference(reference),
  };
}

/** How operators see for themselves that an account belongs to an applicant. */
export function createProgramVerifications({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const { execute, change, listQueue, readOne } = createProgramOperationsClient(getClient);
  return {
    list: listQueue('verificationQueue', 'list_root_program_verification_queue_v1'),
    read: readOne('verificationDetail', 'get_root_program_verification_v1', verification),

    async readObservations(applicationId: string) {
      const answer = await execute(
        'socialEvidence',
        'get_root_program_social_evidence_v1',
        { target_application_id: applicationId },
        list(observation, 10_000),
      );
      if (!answer.ok) return answer;
      const own = answer.data.data.filter(one => one.applicationId === applicationId);
      return { ok: true, data: { ...answer.data, data: own } } as const;
    },

    /** A message that proves nothing is a refusal. */
    async verifySocialChallenge(
      given: ProgramChange,
      challengeId: string,
      seen: ToldMessage,
    ): Promise<ServiceResult<Fresh<unknown>>> {
      const answer = await change(
        'verifySocialChallenge',
        'verify_root_program_social_challenge_v1',
        'programs.verify_social',
        given,
        {
          target_challenge_id: challengeId,
          target_observed_nonce_digest: seen.observedNonceDigest,
          target_observed_account: seen.observedAccount.trim(),
          target_observed_recipient: seen.observedRecipient.trim(),
          target_evidence_reference: seen.evidenceReference.trim(),
        },
        {
          outcome: one('committed', 'attempt_rejected', 'ownership_conflict'),
          /** Not every backend says more than the outcome. */
          errorCode: optional(one('NONCE_INVALID', 'ATTEMPTS_EXHAUSTED', 'OWNERSHIP_CONFLICT')),
        },
      );
      if (!answer.ok || answer.data.data.outcome === 'committed') return answer;
      const { outcome, errorCode } = answer.data.data;
      const code = errorCode ?? (outcome === 'ownership_conflict' ? 'OWNERSHIP_CONFLICT' : 'NONCE_INVALID');
      return failure(code, 'The message does not prove whose account it is.');
    },
  };
}

export const programVerifications = createProgramVerifications(serviceBackend);
