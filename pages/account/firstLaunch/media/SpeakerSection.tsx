import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Select } from '#ui/fields/Select.tsx';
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
  const canChoose =
    voiceDeviceService.supportsOutputSelection() && outputDevices.some(({ labelIsFallback }) => !labelIsFallback);
  const options = canChoose
    ? outputDevices.map(({ deviceId, label }) => ({ value: deviceId, label, icon: 'voice' as const }))
    : [{ value: 'default', label: t('audioVideo.systemDefault'), icon: 'voice' as const }];
  return (
    <MediaSection
      title={t('audioVideo.speaker')}
      fault={errorKind === 'output-routing' && t('audioVideo.error.outputRouting')}
    >
      <div className="account-media-pair">
        <Select
          aria-label={t('audioVideo.outputDevice')}
          disabled={!canChoose}
          value={options.find(({ value }) => value === selectedOutputId)?.value ?? options[0]!.value}
          options={options}
          onChange={id => void voiceDeviceService.selectOutput(id)}
        />
        <Button disabled={outputTestActive} onClick={() => void voiceDeviceService.testOutput()}>
          {t(outputTestActive ? 'audioVideo.playingTestSound' : 'audioVideo.testSpeakers')}
        </Button>
      </div>
    </MediaSection>
  );
}
