import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

export const longestStatusText = 120;

const updateFailed = failure('PROFILE_UPDATE_FAILED', 'Could not update profile.');
const { getClient, requests } = serviceBackend;

/** Writes the signed-in person's own profile. */
export const profileService = {
  async updateCurrentProfile({ statusText }: { statusText: string }): Promise<ServiceResult> {
    if (statusText.length > longestStatusText) {
      return failure('VALIDATION_ERROR', `Status text must be ${longestStatusText} characters or fewer.`);
    }
    const profile_patch = { statusText: statusText.trim() };
    const answer = await ask(
      getClient,
      client => client.rpc('update_own_profile_domain', { profile_patch }),
      updateFailed,
      profile => (isRecord(profile) && profile.can_view_profile === true) || undefined,
    );
    if (answer.ok) for (const kind of ['domain', 'activity']) requests.invalidatePrefix(`profile-${kind}:`);
    return answer;
  },
};
