import { createStore, type ReadableStore } from '#core/state/store.ts';
import { devicePreferencePersistence } from '#core/storage/devicePreferencePersistence.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { NotificationPolicy } from '#shell/navigation/badgeFacts.ts';

/** What a person doesn't want to hear of on this device, kept for each account. */
export interface NotificationPolicyStateService extends ReadableStore<NotificationPolicy> {
  /** Answers the function that ends it; until it is called nothing is muted. */
  start(userId: string): () => void;
  setDoNotDisturb(isOn: boolean): NotificationPolicy;
  setChannelMuted(channelId: string, isMuted: boolean): void;
  setCommunityMuted(communityId: string, isMuted: boolean): void;
  isChannelMuted(channelId: string | null | undefined): boolean;
  isCommunityMuted(communityId: string | null | undefined): boolean;
}

const nothing: NotificationPolicy = { doNotDisturb: false, mutedChannelIds: [], mutedCommunityIds: [] };
const storageKeyOf = (userId: string) => `zuvan:notification-policy:v1:${userId}`;

export function createNotificationPolicy(storage: PageStorage = localPageStorage): NotificationPolicyStateService {
  const policy = createStore(nothing);
  let storageKey: string | undefined;

  function change(changes: Partial<NotificationPolicy>): NotificationPolicy {
    policy.update(current => ({ ...current, ...changes }));
    if (storageKey && !storage.writeJson(storageKey, policy.getSnapshot())) {
      devicePreferencePersistence.reportPreferenceWriteFailure(storageKey);
    }
    return policy.getSnapshot();
  }

  const muted = (ids: readonly string[], id: string, isMuted: boolean) => [
    ...ids.filter(other => other !== id),
    ...(isMuted ? [id] : []),
  ];

  return {
    getSnapshot: policy.getSnapshot,
    subscribe: policy.subscribe,
    start(userId) {
      storageKey = storageKeyOf(userId);
      policy.set(readPolicy(storage.readJson(storageKey)));
      return () => {
        storageKey = undefined;
        policy.set(nothing);
      };
    },
    setDoNotDisturb: doNotDisturb => change({ doNotDisturb }),
    setChannelMuted(id, isMuted) {
      change({ mutedChannelIds: muted(policy.getSnapshot().mutedChannelIds, id, isMuted) });
    },
    setCommunityMuted(id, isMuted) {
      change({ mutedCommunityIds: muted(policy.getSnapshot().mutedCommunityIds, id, isMuted) });
    },
    isChannelMuted: id => !!id && policy.getSnapshot().mutedChannelIds.includes(id),
    isCommunityMuted: id => !!id && policy.getSnapshot().mutedCommunityIds.includes(id),
  };
}

function readPolicy(stored: unknown): NotificationPolicy {
  if (!isRecord(stored)) return nothing;
  const texts = (value: unknown) => (Array.isArray(value) ? value.filter(each => typeof each === 'string') : []);
  return {
    doNotDisturb: stored.doNotDisturb === true,
    mutedChannelIds: texts(stored.mutedChannelIds),
    mutedCommunityIds: texts(stored.mutedCommunityIds),
  };
}

export const notificationPolicyStateService = createNotificationPolicy();
