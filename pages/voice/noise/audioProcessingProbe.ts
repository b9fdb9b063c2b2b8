import { readProcessing } from '../devices/readProcessing.ts';
import type { AppliedAudioSettings, AudioProcessingCapabilities } from './noiseShieldState.ts';

export interface AudioProcessingProbe {
  detect(): AudioProcessingCapabilities;
  inspectTrack(track: MediaStreamTrack | undefined): AppliedAudioSettings;
}

export const audioProcessingProbe: AudioProcessingProbe = {
  detect() {
    const media = globalThis.navigator?.mediaDevices;
    const supported = media?.getSupportedConstraints?.() ?? {};
    return {
      mediaDevices: Boolean(media?.getUserMedia),
      constraints: {
        deviceId: supported.deviceId === true,
        echoCancellation: supported.echoCancellation === true,
        noiseSuppression: supported.noiseSuppression === true,
        autoGainControl: supported.autoGainControl === true,
      },
      trackSettings: 'getSettings' in (globalThis.MediaStreamTrack?.prototype ?? {}),
      audioWorklet: 'AudioWorkletNode' in globalThis,
      webAssembly: 'WebAssembly' in globalThis,
      // No filter with a free licence is known; the ways down to the browser's own suppression stay ready for one.
      enhancedProvider: false,
      voiceFocusProvider: false,
    };
  },

  inspectTrack: track => ({
    ...readProcessing(track),
    deviceIdApplied: track?.getSettings?.().deviceId ? true : null,
  }),
};
