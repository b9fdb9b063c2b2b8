import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type ProfileBadgeSet, readBadgeSet } from './badgeSet.ts';

const unavailable = failure('BADGE_UNAVAILABLE', 'The badges of a profile could not be read or changed.');

/**
 * Somebody's badges, and how the signed-in person shows their own. A change names the revision that it is based on;
 * whoever comes late is refused with `STALE_REVISION`.
 */
function createProfileBadgeService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  async function call(procedure: string, args: object): Promise<ServiceResult<ProfileBadgeSet>> {
    const answer = await ask(
      getClient,
      client => client.rpc(procedure, args),
      unavailable,
      (reply: unknown) => (isRecord(reply) ? reply : undefined),
    );
    if (!answer.ok) return answer;
    const { ok, code } = answer.data;
    if (ok !== true) return typeof code === 'string' ? failure(code) : unavailable;
    const set = readBadgeSet(answer.data);
    return set ? { ok: true, data: set } : unavailable;
  }

  async function change(userId: string, procedure: string, args: object): Promise<ServiceResult<ProfileBadgeSet>> {
    const answer = await call(procedure, args);
    if (answer.ok) globalThis.dispatchEvent?.(new CustomEvent('zuvan:profile-badges-changed', { detail: userId }));
    return answer;
  }

  return {
    read: (userId: string) => call('read_profile_badges_v1', { p_user_id: userId }),

    /** Null lets the newest stand beside the name. */
    setShowcase: (ownId: string, badgeIds: readonly string[] | null, revision: number) =>
      change(ownId, 'update_my_badge_showcase_v1', { p_badge_ids: badgeIds, p_expected_revision: revision }),
    setVisible: (ownId: string, badgeId: string, isVisible: boolean, revision: number) =>
      change(ownId, 'set_my_badge_visibility_v1', {
        p_badge_id: badgeId,
        p_visible: isVisible,
        p_expected_revision: revision,
      }),
    setAllVisible: (ownId: string, areVisible: boolean) =>
      change(ownId, 'set_my_profile_badges_visible_v1', { p_visible: areVisible }),
    pin: (ownId: string, badgeId: string) => change(ownId, 'pin_my_profile_badge_v1', { p_badge_id: badgeId }),
  };
}

export const profileBadgeService = createProfileBadgeService(serviceBackend);
