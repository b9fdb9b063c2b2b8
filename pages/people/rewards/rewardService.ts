import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { browserTimeZone } from '#core/values/zonedTime.ts';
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
  function call<Data>(procedure: string, args: object, take: (reply: unknown) => Data | null | undefined) {
    return ask(getClient, client => client.rpc(procedure, args), failed, take);
  }

  return {
    readMyRewardNotifications: (grantId?: string): Promise<ServiceResult<RewardNotificationState>> =>
      call('read_my_reward_notifications_v1', grantId ? { p_grant_id: grantId } : {}, parseRewardNotifications),

    /** Those that were withdrawn, too. */
    listHistory: (): Promise<ServiceResult<RewardGrant[]>> =>
      call('list_my_reward_history_v1', {}, reply => (Array.isArray(reply) ? parseRewardGrants(reply) : undefined)),

    /** True for the one window that may celebrate it. */
    async markSeen(grantId: string): Promise<boolean> {
      const args = { p_grant_id: grantId };
      const answer = await call('mark_my_reward_celebration_seen_v1', args, isFirst => isFirst === true);
      return answer.ok && answer.data;
    },

    /** Those of which the system should tell. Each is answered once. */
    claimSystemNotifications: (): Promise<ServiceResult<RewardGrant[]>> =>
      call('claim_my_reward_system_notifications_v1', {}, parseRewardGrants),

    /** Without a change it only says where the person is, so that mails come by day. */
    setPreferences(changes: Partial<RewardPreferences> = {}): Promise<ServiceResult> {
      const named = Object.entries(changes).map(([name, isOn]) => [`p_${name}`, isOn]);
      const args = { p_timezone: browserTimeZone(), ...Object.fromEntries(named) };
      return call('set_my_reward_notification_preferences_v1', args, isStored => isStored === true || undefined);
    },

    /** The address of a picture that anybody may see. */
    mintShare: (grantId: string, locale: string): Promise<ServiceResult<string>> =>
      call('mint_my_reward_share_v1', { p_grant_id: grantId, p_locale: locale }, reply => {
        const { ok, path } = isRecord(reply) ? reply : {};
        return ok === true && typeof path === 'string' && sharePath.test(path) ? serviceWebOrigin + path : undefined;
      }),
  };
};

export const rewardService = createRewardService(serviceBackend);
