/*
 * Lets people choose their speakers and play a test sound, and names the device that will be
 * heard. Whether there is a choice depends on voiceDeviceService.supportsOutputSelection();
 * without it the list stays empty and a hint explains why. The parent's children go below, inside
 * the same section.
 */
import { type ReactNode, useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Heard } from '#ui/controls/Heard.tsx';
import { DeviceSelect } from '#voice/devices/DeviceSelect.tsx';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import { MediaSection } from './MediaSection.tsx';

/** Where speakers can't be chosen, those of the system play. */
export function SpeakerSection({ children }: { children: ReactNode }) {
  const { t } = useTranslation('firstLaunch');
  const { outputDevices, selectedOutputId, outputTestActive, errorKind, isLoading } = useStoreValue(
    voiceDeviceService,
    ({ outputDevices, selectedOutputId, outputTestActive, errorKind, isLoading }) => ({
      outputDevices,
      selectedOutputId,
      outputTestActive,
      errorKind,
      isLoading,
    }),
  );
  const canChoose = voiceDeviceService.supportsOutputSelection();
  const hasDefault = outputDevices.some(({ deviceId }) => deviceId === 'default');
  // A selection that can't be honoured is put back to 'default', provided that such a device is
  // listed. Once it is selected the condition no longer holds, so the effect doesn't go round in
  // circles.
  useEffect(() => {
    if (!canChoose && hasDefault && selectedOutputId !== 'default') voiceDeviceService.selectOutput('default');
  }, [canChoose, hasDefault, selectedOutputId]);

  const chosen = canChoose && outputDevices.find(({ deviceId }) => deviceId === selectedOutputId);
  // A device that is gone, has a fallback label or has an empty one is called the system default,
  // so people don't read a made-up name.
  const device = (chosen && !chosen.labelIsFallback && chosen.label) || t('audioVideo.systemDefault');
  // An empty list is reported only after loading has ended, so the message doesn't flash up first.
  // If there is nothing to say, the hint is false and React renders nothing for it.
  const hint = canChoose
    ? !outputDevices.length && !isLoading && t('audioVideo.noOutputFound')
    : t('audioVideo.systemDefaultBody');
  return (
    <MediaSection
      title={t('audioVideo.speaker')}
      fault={errorKind === 'output-routing' && t('audioVideo.error.outputRouting')}
    >
      <div className="account-media-pair">
        <DeviceSelect
          label={t('audioVideo.outputDevice')}
          icon="voice"
          devices={canChoose ? outputDevices : []}
          chosenId={selectedOutputId}
          onChoose={id => voiceDeviceService.selectOutput(id)}
        />
        <Button disabled={outputTestActive} onClick={() => void voiceDeviceService.testOutput()}>
          {t(outputTestActive ? 'audioVideo.playingTestSound' : 'audioVideo.testSpeakers')}
        </Button>
      </div>
      <p role="status" className="account-setup-note">
        {hint}
        <Heard>{t('audioVideo.selectedOutput', { device })}</Heard>
      </p>
      {children}
    </MediaSection>
  );
}
