import { createStore, type ReadableStore } from '#core/state/store.ts';
import { devicePreferencePersistence } from '#core/storage/devicePreferencePersistence.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { voiceDeviceService } from '../devices/voiceDeviceService.ts';
import type { VoiceDeviceState } from '../devices/voiceDeviceState.ts';
import { type AudioProcessingProbe, audioProcessingProbe } from './audioProcessingProbe.ts';
import {
  listModes,
  type NoiseShieldSettingsRecord,
  type NoiseShieldSnapshot,
  nothingApplied,
  toNoiseMode,
} from './noiseShieldState.ts';

const key = 'zuvan.noise-shield.settings.v1';

export interface NoiseShieldStore extends ReadableStore<NoiseShieldSnapshot> {
  patch(change: Partial<NoiseShieldSnapshot>): NoiseShieldSnapshot;
  /** Ends the session; the settings stay. */
  reset(): NoiseShieldSnapshot;
  /** Remembers the settings on this device, or forgets them where that is their wish. */
  saveSettings(settings: NoiseShieldSettingsRecord): void;
}

interface Needs {
  readonly storage: PageStorage;
  readonly probe: AudioProcessingProbe;
  readonly devices: Pick<ReadableStore<VoiceDeviceState>, 'getSnapshot'>;
}

const inactive = {
  scope: null,
  roomId: null,
  appliedMode: 'off',
  provider: 'none',
  status: 'off',
  fallbackReason: null,
  errorCode: null,
  processorInitializationDurationMs: null,
  application: null,
  appliedSettings: nothingApplied,
  lastAppliedAt: null,
} as const;

export function createNoiseShieldStore({ storage, probe, devices }: Needs): NoiseShieldStore {
  const settings = readSettings(storage, devices.getSnapshot());
  const capabilities = probe.detect();
  const store = createStore<NoiseShieldSnapshot>({
    ...inactive,
    settings,
    capabilities,
    requestedMode: settings.noiseCancellationMode,
    availableModes: listModes(capabilities),
    processorStatus: 'idle',
    revision: 0,
  });

  function patch(change: Partial<NoiseShieldSnapshot>): NoiseShieldSnapshot {
    store.update(before => ({ ...before, ...change, revision: before.revision + 1 }));
    return store.getSnapshot();
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    patch,
    reset: () =>
      patch({
        ...inactive,
        requestedMode: store.getSnapshot().settings.noiseCancellationMode,
        processorStatus: 'disposed',
      }),
    saveSettings(record) {
      const isKept = record.rememberForDevice ? storage.writeJson(key, record) : storage.remove(key);
      if (!isKept) devicePreferencePersistence.reportPreferenceWriteFailure(key);
    },
  };
}

export const noiseShieldStore = createNoiseShieldStore({
  storage: localPageStorage,
  probe: audioProcessingProbe,
  devices: voiceDeviceService,
});

function readSettings(storage: PageStorage, devices: VoiceDeviceState): NoiseShieldSettingsRecord {
  const stored = storage.readJson(key);
  const kept = isRecord(stored) ? stored : {};
  const flag = (value: unknown, otherwise: boolean) => (typeof value === 'boolean' ? value : otherwise);
  const { preferredInputDeviceId: inputId } = kept;
  return {
    noiseCancellationMode: isRecord(stored)
      ? toNoiseMode(kept.noiseCancellationMode)
      : devices.noiseSuppression
        ? 'standard'
        : 'off',
    echoCancellation: flag(kept.echoCancellation, devices.echoCancellation),
    autoGainControl: flag(kept.autoGainControl, devices.autoGainControl),
    preferredInputDeviceId: typeof inputId === 'string' ? inputId : devices.selectedInputId,
    rememberForDevice: kept.rememberForDevice !== false,
  };
}
