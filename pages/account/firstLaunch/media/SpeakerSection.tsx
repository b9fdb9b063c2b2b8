import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { DeviceSelect } from '#voice/devices/DeviceSelect.tsx';
import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';
import { MediaSection } from './MediaSection.tsx';

/** Where speakers can't be chosen, those of the system play. */
export function SpeakerSection() {
  const { t } = useTranslation('firstLaunch');
  const { outputDevices, selectedOutputId, outputTestActive, errorKind } = useStoreValue(
    voiceDeviceService,
    ({ outputDevices, selectedOutputId, outputTestActive, errorKind }) => ({
      outputDevices,
      selectedOutputId,
      outputTestActive,
      errorKind,
    }),
  );
  return (
    <MediaSection
      title={t('audioVideo.speaker')}
      fault={errorKind === 'output-routing' && t('audioVideo.error.outputRouting')}
    >
      <div className="account-media-pair">
        <DeviceSelect
          label={t('audioVideo.outputDevice')}
          icon="voice"
          devices={voiceDeviceService.supportsOutputSelection() ? outputDevices : []}
          chosenId={selectedOutputId}
          onChoose={id => voiceDeviceService.selectOutput(id)}
        />
        <Button disabled={outputTestActive} onClick={() => void voiceDeviceService.testOutput()}>
          {t(outputTestActive ? 'audioVideo.playingTestSound' : 'audioVideo.testSpeakers')}
        </Button>
      </div>
    </MediaSection>
  );
}
