import { keysOf } from '#core/values/keysOf.ts';
import {
  type AppliedAudioSettings,
  type AudioProcessingCapabilities,
  isProcessorMode,
  type NoiseMode,
  type NoiseShieldSettingsRecord,
  nameMode,
} from './noiseShieldState.ts';

/** How the microphone is to be opened, and what that can deliver. */
export interface MicrophoneCapturePlan {
  readonly constraints: MediaTrackConstraints;
  readonly requestedMode: NoiseMode;
  readonly appliedMode: NoiseMode;
  readonly requested: AppliedAudioSettings;
  readonly supported: AudioProcessingCapabilities['constraints'];
  readonly fallbackReason: string | null;
}

function createPlan(
  base: MediaTrackConstraints,
  settings: NoiseShieldSettingsRecord,
  capabilities: AudioProcessingCapabilities,
): MicrophoneCapturePlan {
  const { noiseCancellationMode: mode, preferredInputDeviceId: deviceId } = settings;
  const { constraints: supported } = capabilities;
  const hasProcessor =
    (mode === 'enhanced' && capabilities.enhancedProvider) ||
    (mode === 'voice-focus' && capabilities.voiceFocusProvider);
  const addsDevice = deviceId && deviceId !== 'default' && !base.deviceId && supported.deviceId;

  function explain(): string | null {
    if (hasProcessor || mode === 'off') return null;
    if (!supported.noiseSuppression)
      return 'This runtime does not expose native microphone noise suppression. Basic microphone audio remains available.';
    return isProcessorMode(mode)
      ? `${nameMode(mode)} is not available from this build. Standard mode is used instead.`
      : null;
  }

  return {
    constraints: withSupported(
      { ...base, ...(addsDevice && { deviceId: { ideal: deviceId } }) },
      {
        echoCancellation: settings.echoCancellation,
        // Two filters in a row would swallow the voice.
        autoGainControl: settings.autoGainControl && !hasProcessor,
        noiseSuppression: mode !== 'off' && !hasProcessor,
      },
      supported,
    ),
    requestedMode: mode,
    appliedMode: hasProcessor ? mode : mode !== 'off' && supported.noiseSuppression ? 'standard' : 'off',
    requested: {
      echoCancellation: settings.echoCancellation,
      autoGainControl: settings.autoGainControl,
      noiseSuppression: mode !== 'off',
      deviceIdApplied: deviceId ? true : null,
    },
    supported,
    fallbackReason: explain(),
  };
}

/** Plain sound, for when a plan could not be carried out. */
const createBasicFallback = (
  base: MediaTrackConstraints,
  { constraints: supported }: AudioProcessingCapabilities,
): MediaTrackConstraints => withSupported(base, { noiseSuppression: false }, supported);

export const noiseShieldCapturePlanner = { createPlan, createBasicFallback };

type Processing = Partial<Record<'echoCancellation' | 'noiseSuppression' | 'autoGainControl', boolean>>;

/** Browsers refuse a capture for constraints that they don't know, so those are left out. */
export function withSupported(
  base: MediaTrackConstraints,
  wanted: Processing,
  supported: AudioProcessingCapabilities['constraints'],
): MediaTrackConstraints {
  const constraints = { ...base };
  for (const name of keysOf(wanted)) {
    if (supported[name]) constraints[name] = wanted[name]!;
    else delete constraints[name];
  }
  return constraints;
}
