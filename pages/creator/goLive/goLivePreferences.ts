import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { type LiveShareCategory, normalizeLiveShareCategory } from '#live/shares/liveScreenShareLiveness.ts';

/** How somebody went live last: the next broadcast begins like it. */
export interface GoLivePreferences {
  /** The id of the person. Others use this computer too. */
  readonly chosenBy: string;
  readonly microphoneEnabled: boolean;
  readonly microphoneDeviceId: string;
  readonly cameraEnabled: boolean;
  readonly cameraDeviceId: string;
  readonly category: LiveShareCategory;
  readonly languageCode: string;
}

const storageKey = 'zuvan.go-live.preferences.v1';

/** Whether somebody has tried to go live from this computer: by then they have looked at their devices. */
export const hasGoLivePreferences = (): boolean => isRecord(localPageStorage.readJson(storageKey));

export function readGoLivePreferences(): GoLivePreferences {
  const stored = localPageStorage.readJson(storageKey);
  const { chosenBy, microphoneEnabled, microphoneDeviceId, cameraEnabled, cameraDeviceId, category, languageCode } =
    isRecord(stored) ? stored : {};
  const text = (value: unknown, otherwise: string) => (typeof value === 'string' ? value : otherwise);
  return {
    chosenBy: text(chosenBy, ''),
    microphoneEnabled: microphoneEnabled !== false,
    microphoneDeviceId: text(microphoneDeviceId, 'default'),
    cameraEnabled: cameraEnabled === true,
    cameraDeviceId: text(cameraDeviceId, 'default'),
    category: normalizeLiveShareCategory(category),
    languageCode: text(languageCode, ''),
  };
}

export const saveGoLivePreferences = (preferences: GoLivePreferences): boolean =>
  localPageStorage.writeJson(storageKey, preferences);
