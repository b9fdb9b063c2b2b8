import { settingsService } from '#core/settings/settingsService.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { devicePreferencePersistence } from '#core/storage/devicePreferencePersistence.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { NotificationPolicy } from '#shell/navigation/badgeFacts.ts';

type MutedPlaces = Omit<NotificationPolicy, 'doNotDisturb'>;

/**
 * What a person doesn't want to hear of. "Do not disturb" stands in the settings alone: the tray, the settings' page and
 * the first setup all change it there.
 */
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
  const places = createStore(readMutedPlaces(storage.readJson(storageKey)));
  const policy = deriveStore(
    { places, settings: settingsService },
    ({ places, settings }): NotificationPolicy => ({ ...places, doNotDisturb: settings.notificationSettings.muted }),
  );

  function change(changes: Partial<MutedPlaces>): void {
    places.update(current => ({ ...current, ...changes }));
    if (!storage.writeJson(storageKey, places.getSnapshot())) {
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
    setDoNotDisturb: muted => void settingsService.updateNotificationSettings({ muted }),
    setChannelMuted(id, isMuted) {
      change({ mutedChannelIds: muted(policy.getSnapshot().mutedChannelIds, id, isMuted) });
    },
    setCommunityMuted(id, isMuted) {
      change({ mutedCommunityIds: muted(policy.getSnapshot().mutedCommunityIds, id, isMuted) });
    },
  };
}

function readMutedPlaces(value: unknown): MutedPlaces {
  const stored = isRecord(value) ? value : {};
  const texts = (value: unknown) => (Array.isArray(value) ? value.filter(each => typeof each === 'string') : []);
  return {
    mutedChannelIds: texts(stored.mutedChannelIds),
    mutedCommunityIds: texts(stored.mutedCommunityIds),
  };
}

export const notificationPolicyStateService = kept('notificationPolicyStateService', ({ userId }) =>
  createNotificationPolicy(userId),
);
