import { isOneOf } from '#contract/exchanges/reader.ts';
import { isRecord } from '#core/values/isRecord.ts';

const messageAudiences = ['everyone', 'community_members', 'friends_only', 'nobody'] as const;
const requestAudiences = ['everyone', 'community_members', 'friends_of_friends', 'nobody'] as const;
export type FriendRequestPrivacy = (typeof requestAudiences)[number];

export interface SafetyCenterSettings {
  readonly schemaVersion: 1;
  readonly whoCanDmMe: (typeof messageAudiences)[number];
  readonly whoCanSendFriendRequests: FriendRequestPrivacy;
  readonly showOnlineStatus: boolean;
  readonly enableReadReceipts: boolean;
  readonly safetyTipsVisible: boolean;
}

export const defaultSafetySettings: SafetyCenterSettings = {
  schemaVersion: 1,
  whoCanDmMe: 'community_members',
  whoCanSendFriendRequests: 'community_members',
  showOnlineStatus: true,
  enableReadReceipts: false,
  safetyTipsVisible: true,
};

/** Holds for an account of which this device knows nothing yet. */
export const restrictiveSafetySettings: SafetyCenterSettings = {
  ...defaultSafetySettings,
  whoCanDmMe: 'nobody',
  whoCanSendFriendRequests: 'nobody',
  showOnlineStatus: false,
};

export const isRequestAudience = isOneOf(...requestAudiences);

/** Null for what isn't a record of this kind. */
export const readSafetySettings = (stored: unknown): SafetyCenterSettings | null =>
  isRecord(stored) && stored.schemaVersion === 1 ? normalizeSafetyCenterSettings(stored) : null;

export function normalizeSafetyCenterSettings(given: Readonly<Record<string, unknown>>): SafetyCenterSettings {
  const flag = (name: 'showOnlineStatus' | 'enableReadReceipts' | 'safetyTipsVisible') => {
    const value = given[name];
    return typeof value === 'boolean' ? value : defaultSafetySettings[name];
  };
  const requests =
    given.whoCanSendFriendRequests === 'friends_of_friends_placeholder'
      ? 'friends_of_friends'
      : given.whoCanSendFriendRequests;
  return {
    ...given,
    schemaVersion: 1,
    whoCanDmMe: messageAudiences.find(audience => audience === given.whoCanDmMe) ?? defaultSafetySettings.whoCanDmMe,
    whoCanSendFriendRequests: isRequestAudience(requests) ? requests : defaultSafetySettings.whoCanSendFriendRequests,
    showOnlineStatus: flag('showOnlineStatus'),
    enableReadReceipts: flag('enableReadReceipts'),
    safetyTipsVisible: flag('safetyTipsVisible'),
  };
}
