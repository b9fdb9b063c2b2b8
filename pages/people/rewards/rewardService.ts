import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure } from '#core/values/serviceResult.ts';
import {
  parseRewardGrants,
  parseRewardNotifications,
  type RewardGrant,
  type RewardNotificationState,
  type RewardPreferences,
} from './rewardGrant.ts';

const sharePath = /^\/odul-paylasim\/[\w-]{43}\.png$/;
const failed = failure('REWARDS_FAILED', 'The rewards could not be asked for.');

/** What the backend knows of the signed-in person's rewards. */
const createRewardService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => {
  async function call(procedure: string, args: object = {}): Promise<unknown> {
    const answer = await ask(getClient, client => client.rpc(procedure, args), failed);
    return answer.ok ? answer.data : null;
  }
  const timeZone = () => ({ p_timezone: Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC' });

  return {
    async read(grantId?: string): Promise<RewardNotificationState | null> {
      const args = grantId ? { p_grant_id: grantId } : {};
      return parseRewardNotifications(await call('read_my_reward_notifications_v1', args));
    },
    /** True for the one window that may celebrate it. */
    markSeen: async (grantId: string): Promise<boolean> =>
      (await call('mark_my_reward_celebration_seen_v1', { p_grant_id: grantId })) === true,
    /** Those of which the system should tell. Each is answered once. */
    claimSystemNotifications: async (): Promise<RewardGrant[]> =>
      parseRewardGrants(await call('claim_my_reward_system_notifications_v1')),
    /** Without a change it only says where the person is, so that mails come by day. */
    setPreferences: async (changes: Partial<RewardPreferences> = {}): Promise<boolean> => {
      const named = Object.entries(changes).map(([name, isOn]) => [`p_${name}`, isOn]);
      const args = { ...timeZone(), ...Object.fromEntries(named) };
      return (await call('set_my_reward_notification_preferences_v1', args)) === true;
    },
    /** The address of a picture that anybody may see. */
    async mintShare(grantId: string, locale: string): Promise<string | null> {
      const answer = await call('mint_my_reward_share_v1', { p_grant_id: grantId, p_locale: locale });
      const { ok, path } = isRecord(answer) ? answer : {};
      return ok === true && typeof path === 'string' && sharePath.test(path) ? serviceWebOrigin + path : null;
    },
    /** Lets everybody who shows this person's badges know of it. */
    async pinAward(userId: string, badgeId: string): Promise<'pinned' | 'full' | 'unavailable'> {
      const answer = await call('pin_my_profile_badge_v1', { p_badge_id: badgeId });
      const { ok, code } = isRecord(answer) ? answer : {};
      if (ok !== true) return code === 'SHOWCASE_FULL' ? 'full' : 'unavailable';
      globalThis.dispatchEvent?.(new CustomEvent('zuvan:profile-badges-changed', { detail: userId }));
      return 'pinned';
    },
  };
};

export const rewardService = createRewardService(serviceBackend);
