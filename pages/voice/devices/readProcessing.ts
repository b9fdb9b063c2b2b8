import type { ReportedProcessing } from './voiceDeviceState.ts';

/** What really happens to the sound of a capture, as far as the browser tells. */
export function readProcessing(track: MediaStreamTrack | undefined): ReportedProcessing {
  const settings = track?.getSettings?.() ?? {};
  const flag = (value: unknown) => (typeof value === 'boolean' ? value : null);
  return {
    echoCancellation: flag(settings.echoCancellation),
    noiseSuppression: flag(settings.noiseSuppression),
    autoGainControl: flag(settings.autoGainControl),
  };
}
