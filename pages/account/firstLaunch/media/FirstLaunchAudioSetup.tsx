/*
 * Puts the microphone and the speakers of the first launch together and sums up both once the
 * microphone is allowed. The state comes from voiceDeviceService, which the two sections read for
 * themselves as well. Without support for sound, a single notice replaces everything.
 */
import { useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import { MediaHealth } from './MediaHealth.tsx';
import { MediaPrimer } from './MediaPrimer.tsx';
import { MediaSection } from './MediaSection.tsx';
import { MicrophoneSection } from './MicrophoneSection.tsx';
import { SpeakerSection } from './SpeakerSection.tsx';

/** What was allowed earlier shows at once; nobody is asked before they press something. */
export function FirstLaunchAudioSetup() {
  const { t } = useTranslation('firstLaunch');
  // An empty list of outputs still counts as an output where they can't be selected, since the
  // system's own plays there: with no selection and 0 outputs, the speaker is 'ready'.
  const { isSupported, isAllowed, hasInput, hasOutput } = useStoreValue(voiceDeviceService, state => ({
    isSupported: state.isSupported,
    isAllowed: state.permission === 'granted',
    hasInput: state.inputDevices.length > 0,
    hasOutput: state.outputDevices.length > 0 || !voiceDeviceService.supportsOutputSelection(),
  }));
  useEffect(() => {
    void voiceDeviceService.refresh();
    // React calls this on unmount as a bare function, so stopTests has to work without its object.
    return voiceDeviceService.stopTests;
  }, []);

  if (!isSupported) {
    return (
      <MediaSection title={t('audioVideo.audioSetupLabel')}>
        <MediaPrimer isBroken title={t('audioVideo.unavailableTitle')} text={t('audioVideo.unavailableBody')} />
      </MediaSection>
    );
  }
  return (
    <>
      <MicrophoneSection />
      <SpeakerSection>
        {isAllowed && (
          <MediaHealth
            label={t('audioVideo.audioSetupLabel')}
            facts={[
              [t('audioVideo.microphone'), t(hasInput ? 'audioVideo.configured' : 'audioVideo.unavailable')],
              [t('audioVideo.speaker'), t(hasOutput ? 'audioVideo.ready' : 'audioVideo.unavailable')],
            ]}
          />
        )}
      </SpeakerSection>
    </>
  );
}
