import type { MicrophoneCapturePlan } from './noiseShieldCapturePlanner.ts';
import { type AppliedAudioSettings, isProcessorMode, type NoiseShieldSnapshot } from './noiseShieldState.ts';

/** Holds a live microphone to its plan: only what the track itself reports counts as applied. */
export function judgeTrack(
  plan: MicrophoneCapturePlan,
  appliedSettings: AppliedAudioSettings,
  lastAppliedAt: string,
): Partial<NoiseShieldSnapshot> {
  const { noiseSuppression: reported } = appliedSettings;
  const { requested, supported } = plan;
  const tell = (verified: boolean, fallbackReason: string | null) => ({
    appliedSettings,
    fallbackReason,
    errorCode: fallbackReason ? 'STANDARD_PARTIAL' : null,
    application: { requested, supported, applied: appliedSettings, verified, fallbackReason },
  });

  // The filter is yet to be attached.
  if (isProcessorMode(plan.appliedMode))
    return { ...tell(false, null), appliedMode: 'off', provider: 'none', status: 'requested' };

  if (plan.requestedMode === 'off') {
    const isOff = reported === false || (reported === null && !supported.noiseSuppression);
    const doubt = 'The runtime did not confirm that native noise suppression is disabled.';
    return { ...tell(isOff, isOff ? null : doubt), appliedMode: 'off', provider: 'none', status: 'off', lastAppliedAt };
  }

  if (reported)
    return {
      ...tell(true, plan.fallbackReason),
      appliedMode: 'standard',
      provider: 'chromium_native',
      lastAppliedAt,
      status: plan.fallbackReason ? 'fallback' : 'applied',
    };
  const doubt =
    reported === null
      ? 'The microphone is active, but this runtime did not report the applied noise-suppression setting.'
      : 'The microphone is active without confirmed native noise suppression.';
  return { ...tell(false, doubt), appliedMode: 'off', provider: 'none', status: 'fallback', lastAppliedAt };
}
