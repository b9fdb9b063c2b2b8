import { createProcedureCalls } from '#core/backend/createProcedureCalls.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type ProfileBadgeSet, readBadgeSet } from './badgeSet.ts';

const unavailable = failure('BADGE_UNAVAILABLE', 'The badges of a profile could not be read or changed.');

/**
 * Somebody's badges, and how the signed-in person shows their own. A change names the revision that it is based on;
 * whoever comes late is refused with `STALE_REVISION`.
 */
function createProfileBadgeService(backend: Pick<ServiceBackend, 'getClient'>) {
  const call = createProcedureCalls(backend, unavailable);

  async function change(userId: string, procedure: string, args: object): Promise<ServiceResult<ProfileBadgeSet>> {
    const answer = await call(procedure, args, readBadgeSet);
    if (answer.ok) globalThis.dispatchEvent?.(new CustomEvent('zuvan:profile-badges-changed', { detail: userId }));
    return answer;
  }

  return {
    read: (userId: string) => call('read_profile_badges_v1', { p_user_id: userId }, readBadgeSet),

    /** Null lets the newest stand beside the name. */
    showcase: (ownId: string, badgeIds: readonly string[] | null, revision: number) =>
      change(ownId, 'update_my_badge_showcase_v1', { p_badge_ids: badgeIds, p_expected_revision: revision }),
    visibility: (ownId: string, badgeId: string, isVisible: boolean, revision: number) =>
      change(ownId, 'set_my_badge_visibility_v1', {
        p_badge_id: badgeId,
        p_visible: isVisible,
        p_expected_revision: revision,
      }),
    showProfileBadges: (ownId: string, areVisible: boolean) =>
      change(ownId, 'set_my_profile_badges_visible_v1', { p_visible: areVisible }),
    pinAward: (ownId: string, badgeId: string) => change(ownId, 'pin_my_profile_badge_v1', { p_badge_id: badgeId }),
  };
}

export const profileBadgeService = createProfileBadgeService(serviceBackend);
