import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { compatibilityHeaders } from '#core/config/apiCompatibility.ts';
import { encodeBase64 } from '#core/values/base64.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type AgeReply, type AgeStatus, readAgeStatus, readChallenge, readPortalAddress } from './ageReplies.ts';

/** The file with which people prove their age. */
export const AGE_PROOF_MAX_BYTES = 49_152;

const unreadable = failure('AGE_ANSWER_UNREADABLE', 'The age check answered nothing that can be relied on.');
const notConfigured = failure('NOT_CONFIGURED');

/**
 * The official check of a person's age. Each request names whom it is about, so that the backend refuses to answer for
 * somebody who has signed in meanwhile. What contradicts itself counts as no answer.
 */
export const createAgeAssuranceClient = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => {
  async function exchange<Data>(
    body: { action: 'status' | 'begin' | 'complete'; expectedSubject: string; challengeId?: string; proof?: string },
    read: (reply: AgeReply) => Data | undefined,
    signal?: AbortSignal,
  ): Promise<ServiceResult<Data>> {
    const options = { body, headers: compatibilityHeaders(), ...(signal && { signal }) };
    const answer = await ask(
      getClient,
      ({ functions }) => functions.invoke<unknown>('age-assurance', options),
      unreadable,
      (reply): ServiceResult<Data> | undefined => {
        if (!isRecord(reply)) return undefined;
        if (reply.ok !== true) return reply.code === notConfigured.error.code ? notConfigured : undefined;
        const data = read(reply);
        return data === undefined ? undefined : { ok: true, data };
      },
    );
    return answer.ok ? answer.data : answer;
  }

  return {
    readStatus: (userId: string, signal?: AbortSignal): Promise<ServiceResult<AgeStatus>> =>
      exchange({ action: 'status', expectedSubject: userId }, readAgeStatus, signal),

    /** Answers the address of the portal, where the person goes on. */
    begin: (userId: string): Promise<ServiceResult<string>> =>
      exchange({ action: 'begin', expectedSubject: userId }, readPortalAddress),

    /** Hands in the file that the portal has given to the person. */
    async uploadOfficialToken(userId: string, file: File): Promise<ServiceResult> {
      if (file.size < 1 || file.size > AGE_PROOF_MAX_BYTES) return failure('AGE_PROOF_SIZE');
      const challenge = await exchange({ action: 'begin', expectedSubject: userId }, reply =>
        reply.delivery === 'upload' ? readChallenge(reply) : undefined,
      );
      if (!challenge.ok) return challenge;
      const proof = encodeBase64(new Uint8Array(await file.arrayBuffer()));
      const body = { action: 'complete', expectedSubject: userId, challengeId: challenge.data, proof } as const;
      return exchange(body, () => true);
    },
  };
};

export const ageAssuranceClient = createAgeAssuranceClient(serviceBackend);
