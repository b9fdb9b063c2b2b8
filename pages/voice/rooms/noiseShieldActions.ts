import { kept } from '#shell/kernel/kept.ts';
import { voiceDeviceService } from '../devices/voiceDeviceService.ts';
import { microphoneProcessingService } from '../noise/microphoneProcessingService.ts';
import type { NoiseMode, NoiseShieldSettingsRecord } from '../noise/noiseShieldState.ts';
import { voiceSession } from '../session/voiceSession.ts';

/** How the person's own voice is made clear. A call and a test that runs both follow at once. */
export const noiseShieldActions = kept('noiseShieldActions', ({ use }) => {
  const voice = use(voiceSession);
  function follow(): void {
    void voice.service?.reapplyMicrophoneProcessing();
    if (voiceDeviceService.getSnapshot().microphoneTestActive)
      void voiceDeviceService.startMicrophoneTest(microphoneProcessingService.createMicrophoneTestConstraints());
  }
  return {
    choose(mode: NoiseMode): void {
      microphoneProcessingService.requestMode(mode);
      follow();
    },
    change(settings: Partial<NoiseShieldSettingsRecord>): void {
      microphoneProcessingService.updateSettings(settings);
      follow();
    },
    /** The browser may have learned something since, or a device that was taken is free again. */
    retry(): void {
      microphoneProcessingService.refreshCapabilities();
      follow();
    },
  };
});
