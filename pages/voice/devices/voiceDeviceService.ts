import { desktopRuntimeInfo } from '#core/platform/desktopRuntimeInfo.ts';
import { createListeners } from '#core/state/listeners.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { listDevices } from './deviceList.ts';
import {
  type DevicePreferences,
  defaultDevicePreferences,
  limitSensitivity,
  pickOptions,
  readDevicePreferences,
  writeDevicePreferences,
} from './devicePreferences.ts';
import { type DeviceSentence, deviceSentences } from './deviceSentences.ts';
import { canRouteSound, followLevel, playTestTone } from './deviceSound.ts';
import { createDeviceTests, explainCapture } from './deviceTests.ts';
import { createDeviceWatch } from './deviceWatch.ts';
import { settleDevices } from './settleDevices.ts';
import type { ProcessingOptions, VoiceDeviceState } from './voiceDeviceState.ts';

export interface DeviceRuntime {
  readonly media: MediaDevices | undefined;
  readonly permissions: Pick<Permissions, 'query'> | undefined;
  readonly storage: PageStorage;
  canRouteSound(): boolean;
  followLevel(stream: MediaStream, tell: (level: number) => void): () => void;
  playTestTone(deviceId: string, signal: AbortSignal): Promise<void>;
}

export interface VoiceDeviceService extends ReadableStore<VoiceDeviceState> {
  /** Tells when something changed that a running call has to follow: devices, permission, processing. */
  subscribePreferences(
    listener: (state: VoiceDeviceState) => void,
    options?: { readonly monitor?: boolean },
  ): () => void;
  /** Looks for devices. Only with `ask` may people be asked for their microphone. */
  refresh(ask?: boolean): Promise<VoiceDeviceState>;
  selectInput(deviceId: string): Promise<boolean>;
  /** Without `notifyConsumers` a running call stays on the speaker it has. */
  selectOutput(deviceId: string, options?: { readonly notifyConsumers?: boolean }): boolean;
  supportsOutputSelection(): boolean;
  getAudioCaptureConstraints(): MediaTrackConstraints;
  /** Nobody else hears it: the capture only moves the meter. */
  startMicrophoneTest(constraints?: MediaTrackConstraints): Promise<void>;
  stopMicrophoneTest(): void;
  testOutput(): Promise<void>;
  stopTests(): void;
  updateProcessingOptions(options: Partial<ProcessingOptions>): void;
  setPresenceChimes(isOn: boolean): void;
  /** Back to the devices of the system and to the first settings. */
  reset(): void;
  getPermissionGuidance(): DeviceSentence;
}

/** What a running call follows. */
const followed = [
  'selectedInputId',
  'selectedOutputId',
  'permission',
  'setupStatus',
  'deviceRevision',
  'echoCancellation',
  'noiseSuppression',
  'autoGainControl',
] as const;

export function createVoiceDeviceService(runtime: DeviceRuntime): VoiceDeviceService {
  const { permissions, storage } = runtime;
  // Where devices can't be listed, nothing else of it is of use.
  const media = runtime.media?.enumerateDevices ? runtime.media : undefined;
  let preferences = readDevicePreferences(storage);
  const isSupported = media !== undefined;
  const state = createStore<VoiceDeviceState>({
    isSupported,
    isLoading: false,
    permission: isSupported ? 'prompt' : 'unsupported',
    setupStatus: isSupported ? 'idle' : 'unsupported',
    inputDevices: [],
    outputDevices: [],
    selectedInputId: preferences.input.id,
    selectedOutputId: preferences.output.id,
    deviceRevision: 0,
    ...pickOptions(preferences),
    supportedConstraints: media?.getSupportedConstraints?.() ?? {},
    microphoneTestActive: false,
    microphoneTestAttempted: false,
    microphoneTestPassed: false,
    microphoneTestProcessing: null,
    microphoneLevel: 0,
    outputTestActive: false,
    error: isSupported ? null : deviceSentences.devicesUnavailable,
    errorKind: isSupported ? null : 'unsupported',
    notice: null,
  });
  const consumers = createListeners<VoiceDeviceState>();
  const enqueue = createTaskQueues();
  let refreshing = 0;
  let testConstraints: MediaTrackConstraints | undefined;

  const patch = (change: Partial<VoiceDeviceState>, tell = true) => {
    const before = state.getSnapshot();
    state.set({ ...before, ...change });
    const now = state.getSnapshot();
    if (tell && followed.some(name => now[name] !== before[name])) consumers.tell(now);
  };
  const tests = createDeviceTests(runtime, state.getSnapshot, patch);

  function prefer(change: Partial<DevicePreferences>): void {
    preferences = { ...preferences, ...change };
    writeDevicePreferences(storage, preferences);
  }

  async function readPermission(all: readonly MediaDeviceInfo[]): Promise<PermissionState> {
    const status = await permissions?.query({ name: 'microphone' as PermissionName }).catch(() => undefined);
    return status?.state ?? (all.some(({ label }) => label) ? 'granted' : 'prompt');
  }

  async function read(media: MediaDevices): Promise<void> {
    const all = await media.enumerateDevices();
    const found = {
      permission: await readPermission(all),
      inputDevices: listDevices(all, 'audioinput'),
      outputDevices: listDevices(all, 'audiooutput'),
    };
    patch(settleDevices(state.getSnapshot(), found, preferences));
  }

  /** Opens the microphone for a moment, since browsers ask for it in no other way. */
  async function askForMicrophone(media: MediaDevices): Promise<void> {
    try {
      const stream = await media.getUserMedia({ audio: true });
      for (const track of stream.getTracks()) track.stop();
      patch({ error: null, errorKind: null });
    } catch (error) {
      const [sentence, errorKind] = explainCapture(error);
      patch({ error: sentence, errorKind });
    }
  }

  async function refresh(ask = false): Promise<VoiceDeviceState> {
    if (!media) return state.getSnapshot();
    refreshing += 1;
    patch({ isLoading: true });
    if (ask) await askForMicrophone(media);
    await enqueue('devices', () => read(media)).catch(() =>
      patch({ setupStatus: 'error', error: deviceSentences.deviceLoadFailed, errorKind: 'failed' }),
    );
    refreshing -= 1;
    patch({ isLoading: refreshing > 0 });
    return state.getSnapshot();
  }

  const monitored = createDeviceWatch(runtime, 'microphone', () => void refresh());

  const getAudioCaptureConstraints = (): MediaTrackConstraints => {
    const { selectedInputId, echoCancellation, noiseSuppression, autoGainControl } = state.getSnapshot();
    return {
      ...(selectedInputId !== 'default' && { deviceId: { ideal: selectedInputId } }),
      echoCancellation,
      noiseSuppression,
      autoGainControl,
    };
  };

  async function startMicrophoneTest(constraints = getAudioCaptureConstraints()): Promise<void> {
    testConstraints = constraints;
    await tests.startMicrophone(constraints);
  }

  return {
    getSnapshot: state.getSnapshot,
    subscribe: listener => monitored(state.subscribe(listener)),
    subscribePreferences(listener, { monitor = false } = {}) {
      const stop = consumers.add(listener);
      return monitor ? monitored(stop) : stop;
    },
    refresh,

    async selectInput(deviceId) {
      const device = state.getSnapshot().inputDevices.find(one => one.deviceId === deviceId);
      if (!device && deviceId !== 'default') {
        patch({ error: deviceSentences.inputUnavailable, errorKind: 'unavailable' });
        return false;
      }
      prefer({ input: { id: deviceId, label: device?.labelIsFallback ? '' : (device?.label ?? '') } });
      patch({ selectedInputId: deviceId, error: null, errorKind: null, notice: null });
      if (state.getSnapshot().microphoneTestActive)
        await startMicrophoneTest({ ...testConstraints, deviceId: { ideal: deviceId } });
      return true;
    },

    selectOutput(deviceId, { notifyConsumers = true } = {}) {
      const device = state.getSnapshot().outputDevices.find(one => one.deviceId === deviceId);
      if (!device && deviceId !== 'default') return false;
      prefer({ output: { id: deviceId, label: device?.labelIsFallback ? '' : (device?.label ?? '') } });
      patch({ selectedOutputId: deviceId, error: null, errorKind: null, notice: null }, notifyConsumers);
      return true;
    },

    supportsOutputSelection: runtime.canRouteSound,
    getAudioCaptureConstraints,
    startMicrophoneTest,
    stopMicrophoneTest: tests.stopMicrophone,
    testOutput: tests.playTone,
    stopTests() {
      tests.stopMicrophone();
      tests.stopTone();
    },

    updateProcessingOptions(options) {
      const inputSensitivity = limitSensitivity(options.inputSensitivity ?? preferences.inputSensitivity);
      prefer({ ...options, inputSensitivity });
      patch(pickOptions(preferences));
    },
    setPresenceChimes(presenceChimes) {
      prefer({ presenceChimes });
      patch({ presenceChimes });
    },
    reset() {
      prefer(defaultDevicePreferences);
      const { input, output } = preferences;
      patch({ selectedInputId: input.id, selectedOutputId: output.id, ...pickOptions(preferences), notice: null });
    },

    getPermissionGuidance() {
      const { platform } = desktopRuntimeInfo.getInfo();
      return {
        windows: deviceSentences.windowsPermission,
        macos: deviceSentences.macPermission,
        linux: deviceSentences.linuxPermission,
        unknown: deviceSentences.permissionGuidance,
      }[platform];
    },
  };
}

export const voiceDeviceService = createVoiceDeviceService({
  media: globalThis.navigator?.mediaDevices,
  permissions: globalThis.navigator?.permissions,
  storage: localPageStorage,
  canRouteSound,
  followLevel,
  playTestTone,
});
