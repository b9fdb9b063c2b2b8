import { createStore, type ReadableStore } from '#core/state/store.ts';
import { devicePreferencePersistence } from '#core/storage/devicePreferencePersistence.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { NotificationPolicy } from '#shell/navigation/badgeFacts.ts';

/** What a person doesn't want to hear of on this device. */
export interface NotificationPolicyStateService extends ReadableStore<NotificationPolicy> {
  setDoNotDisturb(isOn: boolean): void;
  setChannelMuted(channelId: string, isMuted: boolean): void;
  setCommunityMuted(communityId: string, isMuted: boolean): void;
}

export const mutesNothing: NotificationPolicy = { doNotDisturb: false, mutedChannelIds: [], mutedCommunityIds: [] };

export function createNotificationPolicy(
  userId: string,
  storage: PageStorage = localPageStorage,
): NotificationPolicyStateService {
  const storageKey = `zuvan:notification-policy:v1:${userId}`;
  const policy = createStore(readPolicy(storage.readJson(storageKey)));

  function change(changes: Partial<NotificationPolicy>): void {
    policy.update(current => ({ ...current, ...changes }));
    if (!storage.writeJson(storageKey, policy.getSnapshot())) {
      devicePreferencePersistence.reportPreferenceWriteFailure(storageKey);
    }
  }

  const muted = (ids: readonly string[], id: string, isMuted: boolean) => [
    ...ids.filter(other => other !== id),
    ...(isMuted ? [id] : []),
  ];

  return {
    getSnapshot: policy.getSnapshot,
    subscribe: policy.subscribe,
    setDoNotDisturb: doNotDisturb => change({ doNotDisturb }),
    setChannelMuted(id, isMuted) {
      change({ mutedChannelIds: muted(policy.getSnapshot().mutedChannelIds, id, isMuted) });
    },
    setCommunityMuted(id, isMuted) {
      change({ mutedCommunityIds: muted(policy.getSnapshot().mutedCommunityIds, id, isMuted) });
    },
  };
}

function readPolicy(stored: unknown): NotificationPolicy {
  if (!isRecord(stored)) return mutesNothing;
  const texts = (value: unknown) => (Array.isArray(value) ? value.filter(each => typeof each === 'string') : []);
  return {
    doNotDisturb: stored.doNotDisturb === true,
    mutedChannelIds: texts(stored.mutedChannelIds),
    mutedCommunityIds: texts(stored.mutedCommunityIds),
  };
}

export const notificationPolicyStateService = kept('notificationPolicyStateService', ({ userId }) =>
  createNotificationPolicy(userId),
);
