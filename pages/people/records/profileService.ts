import { ask } from '#core/backend/ask.ts';
import { callRpcAsSessionUser } from '#core/backend/callRpcAsSessionUser.ts';
import { readOwnId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { findPatchFault, type ProfilePatch, toSentPatch } from './profilePatch.ts';
import { type ProfileRecord, toProfileRecord } from './profileRecord.ts';

export interface ProfileService {
  /** The signed-in person's own. */
  getCurrentProfile(): Promise<ServiceResult<ProfileRecord | null>>;
  /** Null for somebody whose profile the signed-in person may not see. */
  getProfileById(userId: string): Promise<ServiceResult<ProfileRecord | null>>;
  /** Changes only what the patch names, and nothing unless the expected person is still signed in. */
  updateCurrentProfile(
    patch: ProfilePatch,
    expected?: { expectedUserId?: string },
  ): Promise<ServiceResult<ProfileRecord>>;
}

const lifetime = 30_000;
const mostActivities = 30;
const readFailed = failure('PROFILE_FETCH_FAILED', 'Could not load profile.');
const updateFailed = failure('PROFILE_UPDATE_FAILED', 'Could not update profile.');
const accountChanged = failure('AUTH_REQUIRED', 'Your account changed. Reload the profile before saving.');
const signedOut = failure('AUTH_REQUIRED', 'Sign in before loading your profile.');

export function createProfileService({ getClient, requests }: ServiceBackend): ProfileService {
  const inTurn = createTaskQueues();
  const readOwner = async () => {
    const client = getClient();
    return client ? readOwnId(client) : undefined;
  };

  async function getProfileById(userId: string): Promise<ServiceResult<ProfileRecord | null>> {
    if (!userId.trim()) return failure('VALIDATION_ERROR', 'Profile user ID is required.');
    const args = { target_user_id: userId, result_limit: mostActivities };
    const read = () => ask(getClient, client => client.rpc('get_profile_domain_v1', args), readFailed);
    const answer = await requests.share(`profile-domain:${userId}`, lifetime, read, { cacheIf: ({ ok }) => ok });
    return answer.ok ? { ok: true, data: toProfileRecord(answer.data) ?? null } : answer;
  }

  async function update(userId: string, profile_patch: object): Promise<ServiceResult<ProfileRecord>> {
    const answer = await ask(
      getClient,
      client => callRpcAsSessionUser(client, userId, 'update_own_profile_domain', { profile_patch }),
      updateFailed,
      toProfileRecord,
    );
    if (answer.ok) for (const kind of ['domain', 'activity']) requests.invalidatePrefix(`profile-${kind}:${userId}`);
    return answer;
  }

  return {
    getProfileById,
    async getCurrentProfile() {
      const userId = await readOwner();
      return userId ? getProfileById(userId) : signedOut;
    },
    async updateCurrentProfile(patch, { expectedUserId } = {}) {
      const fault = findPatchFault(patch);
      if (fault) return failure('VALIDATION_ERROR', fault);
      const userId = expectedUserId ?? (await readOwner());
      // One after another, so that what was said last stands.
      return userId ? inTurn(userId, () => update(userId, toSentPatch(patch))) : accountChanged;
    },
  };
}

export const profileService = createProfileService(serviceBackend);
