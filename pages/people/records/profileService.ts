import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import {
  capturePrivacyScope,
  isPrivacyScopeCurrent,
  resolvePrivacyScopeClient,
  runInPrivacyScope,
  withPrivacyScopeAuthorization,
} from '#core/settings/privacySettingsScope.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

export const longestStatusText = 120;

const accountChanged = 'Your account changed. Reload the profile before saving.';

/** Writes the signed-in person's own profile, one change after the other and never into another account. */
export const profileService = {
  async updateCurrentProfile({ statusText }: { statusText: string }): Promise<ServiceResult> {
    if (statusText.length > longestStatusText) {
      return failure('VALIDATION_ERROR', `Status text must be ${longestStatusText} characters or fewer.`);
    }
    const scope = capturePrivacyScope();
    return runInPrivacyScope(scope, async () => {
      const access = await resolvePrivacyScopeClient(scope);
      if (!access) return failure('AUTH_REQUIRED', accountChanged);
      const profile_patch = { statusText: statusText.trim() };
      const query = access.client.rpc('update_own_profile_domain', { profile_patch });
      const { data, error } = await withPrivacyScopeAuthorization(query, access);
      if (!isPrivacyScopeCurrent(scope)) return failure('AUTH_REQUIRED', accountChanged);
      if (error || !isRecord(data) || data.can_view_profile !== true) {
        return failure('PROFILE_UPDATE_FAILED', 'Could not update profile.');
      }
      for (const kind of ['domain', 'activity']) requestDiscipline.invalidatePrefix(`profile-${kind}:${access.owner}`);
      return { ok: true, data: undefined };
    });
  },
};
