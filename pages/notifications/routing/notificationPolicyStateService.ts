import { settingsService } from '#core/settings/settingsService.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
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
  // The account has a "Do not disturb" of its own, for all devices. Either keeps things quiet, so both are one switch.
  const shown = deriveStore({ policy, settings: settingsService }, ({ policy, settings }) => {
    const { muted } = settings.notificationSettings;
    return muted && !policy.doNotDisturb ? { ...policy, doNotDisturb: true } : policy;
  });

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
    getSnapshot: shown.getSnapshot,
    subscribe: shown.subscribe,
    setDoNotDisturb(doNotDisturb) {
      change({ doNotDisturb });
      settingsService.updateNotificationSettings({ muted: doNotDisturb });
    },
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
