import type { ReadableStore } from '#core/state/store.ts';
import { voiceDeviceService } from '../devices/voiceDeviceService.ts';
import type { VoiceDeviceState } from '../devices/voiceDeviceState.ts';
import { type AudioProcessingProbe, audioProcessingProbe } from './audioProcessingProbe.ts';
import { judgeTrack } from './judgeTrack.ts';
import {
  createNoiseProcessorManager,
  type NoiseProcessorManager,
  type ProcessableTrack,
} from './noiseProcessorManager.ts';
import { loadNoiseProcessor } from './noiseProcessorRuntime.ts';
import { type MicrophoneCapturePlan, noiseShieldCapturePlanner, withSupported } from './noiseShieldCapturePlanner.ts';
import {
  describeRequest,
  isProcessorMode,
  listModes,
  type NoiseMode,
  type NoiseShieldSettingsRecord,
  type NoiseShieldSnapshot,
  nothingApplied,
  toNoiseMode,
} from './noiseShieldState.ts';
import { type NoiseShieldStore, noiseShieldStore } from './noiseShieldStore.ts';

export interface MicrophoneProcessingService extends ReadableStore<NoiseShieldSnapshot> {
  refreshCapabilities(): NoiseShieldSnapshot;
  activateVoice(roomName: string): NoiseShieldSnapshot;
  activateMeeting(roomId: string, mode: unknown): NoiseShieldSnapshot;
  requestMode(mode: unknown): NoiseShieldSnapshot;
  updateSettings(change: Partial<NoiseShieldSettingsRecord>): NoiseShieldSnapshot;
  createMicrophoneTestConstraints(): MediaTrackConstraints;
  /** How the next microphone has to be opened. The newest plan is the one that tracks are held to. */
  createMicrophoneCapturePlan(base: MediaTrackConstraints): MicrophoneCapturePlan;
  createBasicFallback(base: MediaTrackConstraints): MediaTrackConstraints;
  verifyAppliedTrack(track: MediaStreamTrack | undefined, plan?: MicrophoneCapturePlan): NoiseShieldSnapshot;
  markFallback(reason: string): NoiseShieldSnapshot;
  markFailed(reason: string, code?: string): NoiseShieldSnapshot;
  applyEnhancedToTrack(track: ProcessableTrack | undefined, source?: string): Promise<NoiseShieldSnapshot>;
  detachProcessor(reason: string): Promise<NoiseShieldSnapshot>;
  disposeProcessor(): Promise<NoiseShieldSnapshot>;
  clearAppliedTrack(): NoiseShieldSnapshot;
  /** Ends the session of a room or a meeting. */
  deactivateSession(): NoiseShieldSnapshot;
}

interface Needs {
  readonly store: NoiseShieldStore;
  readonly processors: NoiseProcessorManager;
  readonly probe: AudioProcessingProbe;
  readonly devices: {
    getSnapshot(): Pick<VoiceDeviceState, 'selectedInputId'>;
    getAudioCaptureConstraints(): MediaTrackConstraints;
  };
}

const now = () => new Date().toISOString();

export function createMicrophoneProcessingService({
  store,
  processors,
  probe,
  devices,
}: Needs): MicrophoneProcessingService {
  const { getSnapshot, patch } = store;
  let lastPlan: MicrophoneCapturePlan | undefined;

  const settingsForPlan = () => ({
    ...getSnapshot().settings,
    preferredInputDeviceId: devices.getSnapshot().selectedInputId,
  });

  function changeSettings(change: Partial<NoiseShieldSettingsRecord>): NoiseShieldSettingsRecord {
    const settings = { ...getSnapshot().settings, ...change };
    store.saveSettings(settings);
    return settings;
  }

  function request(requestedMode: NoiseMode, change: Partial<NoiseShieldSnapshot> = {}): NoiseShieldSnapshot {
    const settings = changeSettings({ noiseCancellationMode: requestedMode });
    const asked = describeRequest(requestedMode, probe.detect());
    return patch({ ...change, settings, requestedMode, ...asked, application: null, lastAppliedAt: null });
  }

  function activate(scope: 'voice' | 'meeting', roomId: string, mode: unknown): NoiseShieldSnapshot {
    const capabilities = probe.detect();
    return request(toNoiseMode(mode), { scope, roomId, capabilities, availableModes: listModes(capabilities) });
  }

  function refreshCapabilities(): NoiseShieldSnapshot {
    const capabilities = probe.detect();
    return patch({ capabilities, availableModes: listModes(capabilities) });
  }

  const setBack = (change: Pick<NoiseShieldSnapshot, 'status' | 'fallbackReason' | 'errorCode' | 'lastAppliedAt'>) =>
    patch({ appliedMode: 'off', provider: 'none', ...change });
  const markFailed = (fallbackReason: string, errorCode = 'STANDARD_PARTIAL') =>
    setBack({ status: 'failed', fallbackReason, errorCode, lastAppliedAt: null });

  const followProcessor = () => {
    const { status, initializationDurationMs } = processors.getSnapshot();
    return patch({ processorStatus: status, processorInitializationDurationMs: initializationDurationMs });
  };

  return {
    getSnapshot,
    subscribe: store.subscribe,
    refreshCapabilities,
    activateVoice: roomName => activate('voice', roomName, getSnapshot().settings.noiseCancellationMode),
    activateMeeting: (roomId, mode) => activate('meeting', roomId, mode),
    requestMode: mode => request(toNoiseMode(mode)),
    updateSettings: change => patch({ settings: changeSettings(change) }),

    createMicrophoneTestConstraints: () =>
      noiseShieldCapturePlanner.createPlan(devices.getAudioCaptureConstraints(), settingsForPlan(), probe.detect())
        .constraints,

    createMicrophoneCapturePlan(base) {
      const { capabilities } = refreshCapabilities();
      const plan = noiseShieldCapturePlanner.createPlan(base, settingsForPlan(), capabilities);
      lastPlan = plan;
      const { appliedMode, fallbackReason } = plan;
      if (fallbackReason)
        patch({
          appliedMode,
          fallbackReason,
          ...(appliedMode === 'standard'
            ? { provider: 'chromium_native', status: 'fallback', errorCode: 'PROCESSOR_PACKAGE_UNAVAILABLE' }
            : { provider: 'none', status: 'unavailable', errorCode: 'MEDIA_UNSUPPORTED' }),
        });
      return plan;
    },

    createBasicFallback(base) {
      const { echoCancellation, autoGainControl } = getSnapshot().settings;
      const capabilities = probe.detect();
      const asSet = withSupported(base, { echoCancellation, autoGainControl }, capabilities.constraints);
      return noiseShieldCapturePlanner.createBasicFallback(asSet, capabilities);
    },

    verifyAppliedTrack(track, plan = lastPlan) {
      if (!plan) return markFailed('Duzuv Azerid capture plan was not available for verification.');
      return patch(judgeTrack(plan, probe.inspectTrack(track), now()));
    },

    markFallback: fallbackReason =>
      setBack({ status: 'fallback', fallbackReason, errorCode: 'STANDARD_PARTIAL', lastAppliedAt: now() }),
    markFailed,

    async applyEnhancedToTrack(track, source = 'microphone') {
      const before = getSnapshot();
      const { requestedMode: mode } = before;
      if (!isProcessorMode(mode)) {
        await processors.detach('Standard or Off mode selected.');
        return patch({ processorStatus: 'disposed', processorInitializationDurationMs: null });
      }
      if (!track)
        return markFailed(
          'The local LiveKit microphone track was unavailable for Enhanced processing.',
          'PROCESSOR_ATTACH_FAILED',
        );
      const { status, reason, errorCode } = await processors.attach(track, source, mode);
      followProcessor();
      if (status === 'active')
        return patch({
          appliedMode: mode,
          provider: 'livekit_krisp',
          status: 'active',
          fallbackReason: null,
          errorCode: null,
          lastAppliedAt: now(),
        });
      const isNative = before.application?.applied.noiseSuppression === true || before.appliedMode === 'standard';
      return patch({
        appliedMode: isNative ? 'standard' : 'off',
        provider: isNative ? 'chromium_native' : 'none',
        status: 'fallback-standard',
        fallbackReason: reason,
        errorCode,
        lastAppliedAt: now(),
      });
    },

    async detachProcessor(reason) {
      await processors.detach(reason);
      return followProcessor();
    },
    async disposeProcessor() {
      await processors.dispose();
      return followProcessor();
    },

    clearAppliedTrack() {
      const { requestedMode } = getSnapshot();
      const asked = describeRequest(requestedMode, probe.detect());
      return patch({ ...asked, application: null, appliedSettings: nothingApplied, lastAppliedAt: null });
    },
    deactivateSession() {
      lastPlan = undefined;
      return store.reset();
    },
  };
}

export const microphoneProcessingService = createMicrophoneProcessingService({
  store: noiseShieldStore,
  processors: createNoiseProcessorManager(loadNoiseProcessor),
  probe: audioProcessingProbe,
  devices: voiceDeviceService,
});
