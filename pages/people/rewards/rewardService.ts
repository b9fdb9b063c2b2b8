import { callRpcAsSessionUser } from '#core/backend/callRpcAsSessionUser.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { isRecord } from '#core/values/isRecord.ts';
import {
  parseRewardGrants,
  parseRewardNotifications,
  type RewardGrant,
  type RewardNotificationState,
  type RewardPreferences,
} from './rewardGrant.ts';

const sharePath = /^\/odul-paylasim\/[\w-]{43}\.png$/;

/** What the backend knows of a person's rewards. It answers only for whoever is signed in. */
const createRewardService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => {
  const call = (userId: string, procedure: string, args?: object) =>
    callRpcAsSessionUser(getClient(), userId, procedure, args);
  const timeZone = () => ({ p_timezone: Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC' });

  return {
    async read(userId: string, grantId?: string): Promise<RewardNotificationState | null> {
      const args = grantId ? { p_grant_id: grantId } : {};
      return parseRewardNotifications(await call(userId, 'read_my_reward_notifications_v1', args));
    },
    /** True for the one window that may celebrate it. */
    markSeen: async (userId: string, grantId: string): Promise<boolean> =>
      (await call(userId, 'mark_my_reward_celebration_seen_v1', { p_grant_id: grantId })) === true,
    /** Those of which the system should tell. Each is answered once. */
    claimSystemNotifications: async (userId: string): Promise<RewardGrant[]> =>
      parseRewardGrants(await call(userId, 'claim_my_reward_system_notifications_v1')),
    /** Without a change it only says where the person is, so that mails come by day. */
    setPreferences: async (userId: string, changes: Partial<RewardPreferences> = {}): Promise<boolean> => {
      const named = Object.entries(changes).map(([name, isOn]) => [`p_${name}`, isOn]);
      const args = { ...timeZone(), ...Object.fromEntries(named) };
      return (await call(userId, 'set_my_reward_notification_preferences_v1', args)) === true;
    },
    /** The address of a picture that anybody may see. */
    async mintShare(userId: string, grantId: string, locale: string): Promise<string | null> {
      const answer = await call(userId, 'mint_my_reward_share_v1', { p_grant_id: grantId, p_locale: locale });
      const { ok, path } = isRecord(answer) ? answer : {};
      return ok === true && typeof path === 'string' && sharePath.test(path) ? serviceWebOrigin + path : null;
    },
    async pinAward(userId: string, badgeId: string): Promise<'pinned' | 'full' | 'unavailable'> {
      const answer = await call(userId, 'pin_my_profile_badge_v1', { p_badge_id: badgeId });
      const { ok, code } = isRecord(answer) ? answer : {};
      if (ok !== true) return code === 'SHOWCASE_FULL' ? 'full' : 'unavailable';
      globalThis.dispatchEvent?.(new CustomEvent('zuvan:profile-badges-changed', { detail: userId }));
      return 'pinned';
    },
  };
};

export type RewardService = ReturnType<typeof createRewardService>;

export const rewardService = createRewardService(serviceBackend);
