import { createRefresh } from '#core/realtime/createRefresh.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { devicePreferencePersistence } from '#core/storage/devicePreferencePersistence.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { type PresencePreference, presenceControl } from '#shell/chrome/presenceControl.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { NotificationPolicySnapshot } from '#shell/navigation/badgeFacts.ts';
import { type HeardPlaces, type HeardPlacesClient, type HearingLevel, heardPlacesClient } from './heardPlaces.ts';

interface KnownPlaces extends HeardPlaces {
  /** Of these the backend doesn't know yet what was chosen last. */
  readonly unsent: readonly string[];
}

/**
 * What a person wants to hear of. It changes at once and reaches the backend by itself, also after a lost connection.
 * "Do not disturb" stands in the settings alone: the tray, the settings' page and the first setup all change it there.
 */
export interface NotificationPolicyStateService extends ReadableStore<NotificationPolicySnapshot & HeardPlaces> {
  setDoNotDisturb(isOn: boolean): void;
  setChannelMuted(channelId: string, isMuted: boolean): void;
  setCommunityMuted(communityId: string, isMuted: boolean): void;
  /** Of a community or a channel. */
  setLevel(placeId: string, level: HearingLevel): void;
  /** Keeps up with the person's other devices until the answer is called. */
  start(): () => void;
}

export const mutesNothing = { doNotDisturb: false, mutedChannelIds: [], mutedCommunityIds: [], levels: {} };

interface Needs {
  readonly userId: string;
  readonly client: HeardPlacesClient;
  readonly status?: ReadableStore<PresencePreference> | null;
  readonly storage?: PageStorage;
}

export function createNotificationPolicy({
  userId,
  client,
  status,
  storage = localPageStorage,
}: Needs): NotificationPolicyStateService {
  const storageKey = `zuvan:notification-policy:v1:${userId}`;
  const places = createStore(readPlaces(storage.readJson(storageKey)));
  const sources = { places, settings: settingsService, status: status ?? createStore('online') };
  const policy = deriveStore(sources, ({ places, settings, status }) => {
    const { unsent: _, ...heard } = places;
    return { ...heard, doNotDisturb: settings.notificationSettings.muted, isBusy: status === 'dnd' };
  });
  /** Whoever signs in next has the same client. */
  let hasEnded = false;

  function keep(changes: Partial<KnownPlaces>): void {
    places.update(current => ({ ...current, ...changes }));
    if (!storage.writeJson(storageKey, places.getSnapshot())) {
      devicePreferencePersistence.reportPreferenceWriteFailure(storageKey);
    }
  }

  function choose(id: string, changes: Partial<HeardPlaces>): void {
    keep({ ...changes, unsent: including(places.getSnapshot().unsent, id, true) });
    void bringUpToDate();
  }

  /** What was chosen here goes first, or what is read would undo it. */
  const bringUpToDate = createRefresh(async () => {
    if (hasEnded) return;
    for (const id of places.getSnapshot().unsent) if (!hasEnded) await send(id);
    const answer = await client.list();
    if (answer.ok && !hasEnded && !places.getSnapshot().unsent.length) keep(answer.data);
  });

  function readChoice(id: string) {
    const { mutedChannelIds, mutedCommunityIds, levels } = places.getSnapshot();
    return { isMuted: [...mutedChannelIds, ...mutedCommunityIds].includes(id), level: levels[id] ?? null };
  }

  async function send(id: string): Promise<void> {
    const { isMuted, level } = readChoice(id);
    const answer = await client.choose(id, isMuted, level);
    const isGone = !answer.ok && answer.error.code === 'PLACE_NOT_FOUND';
    const now = readChoice(id);
    const isLast = now.isMuted === isMuted && now.level === level;
    if (isGone || (answer.ok && isLast)) keep({ unsent: including(places.getSnapshot().unsent, id, false) });
  }

  return {
    getSnapshot: policy.getSnapshot,
    subscribe: policy.subscribe,
    setDoNotDisturb: muted => void settingsService.updateNotificationSettings({ muted }),
    setChannelMuted(id, isMuted) {
      choose(id, { mutedChannelIds: including(places.getSnapshot().mutedChannelIds, id, isMuted) });
    },
    setCommunityMuted(id, isMuted) {
      choose(id, { mutedCommunityIds: including(places.getSnapshot().mutedCommunityIds, id, isMuted) });
    },
    setLevel(id, level) {
      choose(id, { levels: { ...places.getSnapshot().levels, [id]: level } });
    },
    start() {
      const leave = client.follow(userId, () => void bringUpToDate());
      return () => {
        hasEnded = true;
        leave();
      };
    },
  };
}

const including = (ids: readonly string[], id: string, isIn: boolean) => [
  ...ids.filter(other => other !== id),
  ...(isIn ? [id] : []),
];

function readPlaces(value: unknown): KnownPlaces {
  const stored = isRecord(value) ? value : {};
  const texts = (value: unknown) => (Array.isArray(value) ? value.filter(each => typeof each === 'string') : []);
  const [mutedChannelIds, mutedCommunityIds] = [texts(stored.mutedChannelIds), texts(stored.mutedCommunityIds)];
  const levels = Object.entries(isRecord(stored.levels) ? stored.levels : {}).filter(
    (entry): entry is [string, HearingLevel] => entry[1] === 'all' || entry[1] === 'mentions',
  );
  return {
    mutedChannelIds,
    mutedCommunityIds,
    levels: Object.fromEntries(levels),
    // What was muted before the backend knew of such choices stays so.
    unsent: stored.unsent === undefined ? [...mutedChannelIds, ...mutedCommunityIds] : texts(stored.unsent),
  };
}

export const notificationPolicyStateService = kept('notificationPolicyStateService', ({ userId, use }) =>
  createNotificationPolicy({ userId, client: heardPlacesClient, status: use(presenceControl) }),
);
