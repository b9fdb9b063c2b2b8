import type { ReportedProcessing } from '../devices/voiceDeviceState.ts';

export type NoiseMode = 'off' | 'standard' | 'enhanced' | 'voice-focus';

/** Modes of a filter that is attached to the microphone, in place of the browser's own. */
export type ProcessorMode = Extract<NoiseMode, 'enhanced' | 'voice-focus'>;

export interface NoiseShieldSettingsRecord {
  readonly noiseCancellationMode: NoiseMode;
  readonly echoCancellation: boolean;
  readonly autoGainControl: boolean;
  readonly preferredInputDeviceId: string | null;
  readonly rememberForDevice: boolean;
}

/** What this browser can do with sound. */
export interface AudioProcessingCapabilities {
  readonly mediaDevices: boolean;
  readonly constraints: {
    readonly [Name in 'deviceId' | 'echoCancellation' | 'noiseSuppression' | 'autoGainControl']: boolean;
  };
  readonly trackSettings: boolean;
  readonly audioWorklet: boolean;
  readonly webAssembly: boolean;
  readonly enhancedProvider: boolean;
  readonly voiceFocusProvider: boolean;
}

/** Null where nothing was asked for or nothing is reported. */
export interface AppliedAudioSettings extends ReportedProcessing {
  readonly deviceIdApplied: boolean | null;
}

export type ProcessorStatus =
  'idle' | 'loading' | 'ready' | 'active' | 'fallback-standard' | 'unsupported' | 'disposed';

type NoiseShieldStatus =
  'off' | 'requested' | 'applied' | 'active' | 'fallback' | 'fallback-standard' | 'unavailable' | 'failed';

export interface NoiseShieldSnapshot {
  readonly scope: 'voice' | 'meeting' | null;
  readonly roomId: string | null;
  readonly settings: NoiseShieldSettingsRecord;
  readonly capabilities: AudioProcessingCapabilities;
  readonly requestedMode: NoiseMode;
  readonly appliedMode: NoiseMode;
  readonly availableModes: readonly NoiseMode[];
  readonly provider: 'none' | 'chromium_native' | 'livekit_krisp';
  readonly status: NoiseShieldStatus;
  readonly fallbackReason: string | null;
  readonly errorCode: string | null;
  readonly processorStatus: ProcessorStatus;
  readonly processorInitializationDurationMs: number | null;
  readonly application: {
    readonly requested: AppliedAudioSettings;
    readonly supported: AudioProcessingCapabilities['constraints'];
    readonly applied: AppliedAudioSettings;
    readonly verified: boolean;
    readonly fallbackReason: string | null;
  } | null;
  readonly appliedSettings: AppliedAudioSettings;
  readonly revision: number;
  readonly lastAppliedAt: string | null;
}

export const nothingApplied: AppliedAudioSettings = {
  echoCancellation: null,
  noiseSuppression: null,
  autoGainControl: null,
  deviceIdApplied: null,
};

const modes: readonly unknown[] = ['off', 'standard', 'enhanced', 'voice-focus'] satisfies NoiseMode[];

export function toNoiseMode(value: unknown): NoiseMode {
  if (value === 'voice_focus') return 'voice-focus';
  return modes.includes(value) ? (value as NoiseMode) : 'standard';
}

export const isProcessorMode = (mode: NoiseMode): mode is ProcessorMode =>
  mode === 'enhanced' || mode === 'voice-focus';

export const nameMode = (mode: NoiseMode): string => (mode === 'voice-focus' ? 'Voice Focus' : 'Enhanced');

/** The browser's own suppression is all that can be offered; the filters answer only to a request. */
export const listModes = ({ constraints }: AudioProcessingCapabilities): readonly NoiseMode[] =>
  constraints.noiseSuppression ? ['off', 'standard'] : ['off'];

/** What holds for a wish as long as no microphone has confirmed it. */
export function describeRequest(
  mode: NoiseMode,
  { constraints }: AudioProcessingCapabilities,
): Pick<NoiseShieldSnapshot, 'appliedMode' | 'provider' | 'status' | 'fallbackReason' | 'errorCode'> {
  if (mode === 'off')
    return { appliedMode: 'off', provider: 'none', status: 'off', fallbackReason: null, errorCode: null };
  if (!constraints.noiseSuppression)
    return {
      appliedMode: 'off',
      provider: 'none',
      status: 'unavailable',
      errorCode: 'MEDIA_UNSUPPORTED',
      fallbackReason: 'This runtime does not expose native microphone noise suppression.',
    };
  const standard = { appliedMode: 'standard', provider: 'chromium_native' } as const;
  if (mode === 'standard') return { ...standard, status: 'requested', fallbackReason: null, errorCode: null };
  return {
    ...standard,
    status: 'fallback',
    errorCode: 'PROCESSOR_PACKAGE_UNAVAILABLE',
    fallbackReason: `${nameMode(mode)} is unavailable. Standard mode is used instead.`,
  };
}
