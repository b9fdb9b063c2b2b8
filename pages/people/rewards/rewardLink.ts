import { type PageStorage, sessionPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isUuid } from '#core/values/isUuid.ts';

export interface RewardLink {
  readonly grantId: string;
  readonly action: 'view' | 'share';
}

const storageKey = 'zuvan:reward-link:v1';

/** A reward that a mail leads to, in the address of the feed. */
export function parseRewardLink(address: string): RewardLink | null {
  const { pathname, searchParams } = new URL(address);
  const rewards = searchParams.getAll('reward');
  const [grantId] = rewards;
  const actions = searchParams.getAll('rewardAction');
  const isShare = actions.length === 1 && actions[0] === 'share';
  if (pathname !== '/feed' || searchParams.get('app') !== '1' || rewards.length !== 1 || !isUuid(grantId)) return null;
  if (actions.length && !isShare) return null;
  return { grantId: grantId.toLowerCase(), action: isShare ? 'share' : 'view' };
}

/** Signing in may lead away from the address, so it is kept as long as the tab. */
export function readRewardLink(address = location.href, storage: PageStorage = sessionPageStorage): RewardLink | null {
  const link = parseRewardLink(address);
  if (link) {
    storage.writeJson(storageKey, link);
    return link;
  }
  const stored = storage.readJson(storageKey);
  const { grantId, action } = isRecord(stored) ? stored : {};
  if (isUuid(grantId) && (action === 'view' || action === 'share')) return { grantId, action };
  storage.remove(storageKey);
  return null;
}
