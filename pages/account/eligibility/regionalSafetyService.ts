import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceError, type ServiceResult } from '#core/values/serviceResult.ts';

/** What an account may only do once its age and region have been checked. */
export type RegionalOperation = 'community_join' | 'dm_start' | 'dm_send' | 'live_host' | 'live_watch';

interface Decision {
  allowed: unknown;
}

const refused = failure(
  'REGIONAL_SAFETY_DENIED',
  // The same in every language: people read the words for the code.
  'Yaş ve bölge uygunluğu doğrulanmadan bu işlem kullanılamaz. Destek bölümünden değerlendirme isteyebilirsiniz.',
);
const unavailable = failure('REGIONAL_SAFETY_UNAVAILABLE', 'Age and region could not be checked.');

/** Why a check couldn't run, where that helps people more than that it couldn't. */
const reasons: readonly string[] = ['AUTH_REQUIRED', 'NETWORK', 'DATA_SOURCE_NOT_CONFIGURED'];

export const regionalSafetyService = {
  /** `contextId` names the community, person or stream that it is about. */
  async checkOperation(
    { getClient }: Pick<ServiceBackend, 'getClient'>,
    action: RegionalOperation,
    contextId: string,
  ): Promise<ServiceResult> {
    const question = { target_context_id: contextId, target_action: action };
    const answer = await ask(
      getClient,
      client => client.rpc('get_current_regional_safety_decision', question),
      unavailable,
      (rows: Decision[] | null) => {
        const allowed = rows?.[0]?.allowed;
        return typeof allowed === 'boolean' ? { allowed } : undefined;
      },
    );
    if (answer.ok) return answer.data.allowed ? answer : refused;
    if (regionalSafetyService.isRefusal(answer.error)) return refused;
    return reasons.includes(answer.error.code) ? answer : unavailable;
  },

  isRefusal: ({ code }: Pick<ServiceError, 'code'>): boolean => code === refused.error.code,
};
