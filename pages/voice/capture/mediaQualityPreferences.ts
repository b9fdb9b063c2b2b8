import { createStore, type ReadableStore } from '#core/state/store.ts';
import { devicePreferencePersistence } from '#core/storage/devicePreferencePersistence.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { type ScreenCaptureOptions, type ScreenTarget, screenTargets } from './screenProfiles.ts';

const key = 'zuvan.media.screen-preferences.v1';

interface ScreenPreferences extends Pick<ScreenCaptureOptions, 'content' | 'frameRate' | 'includeAudio'> {
  readonly preset: ScreenTarget;
}

export interface MediaQualityPreferences extends Pick<ReadableStore<ScreenPreferences>, 'subscribe'> {
  getScreen(): ScreenPreferences;
  setScreen(change: Partial<ScreenPreferences>): ScreenPreferences;
  getCaptureOptions(): Pick<ScreenCaptureOptions, 'content' | 'frameRate' | 'includeAudio'>;
}

/** How people like to share their screen: the next share begins like the last. */
export function createMediaQualityPreferences(storage: PageStorage): MediaQualityPreferences {
  const store = createStore(normalize(storage.readJson(key)));
  return {
    subscribe: store.subscribe,
    getScreen: store.getSnapshot,
    setScreen(change) {
      store.set(normalize({ ...store.getSnapshot(), ...change }));
      if (!storage.writeJson(key, store.getSnapshot())) devicePreferencePersistence.reportPreferenceWriteFailure(key);
      return store.getSnapshot();
    },
    getCaptureOptions() {
      const { includeAudio, frameRate, content } = store.getSnapshot();
      return { includeAudio, frameRate, content };
    },
  };
}

export const mediaQualityPreferences = createMediaQualityPreferences(localPageStorage);

function normalize(value: unknown): ScreenPreferences {
  const { preset, content, frameRate, includeAudio } = isRecord(value) ? value : {};
  return {
    preset: screenTargets.find(target => target === preset) ?? 'auto',
    content: content === 'motion' ? 'motion' : 'text',
    frameRate: frameRate === 60 ? 60 : 30,
    includeAudio: includeAudio === true,
  };
}
