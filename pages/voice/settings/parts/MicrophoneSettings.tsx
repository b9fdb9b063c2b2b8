import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Slider } from '#ui/choices/Slider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { DeviceNotes } from '../../devices/DeviceNotes.tsx';
import { nameSentence } from '../../devices/deviceSentences.ts';
import { voiceDeviceService } from '../../devices/voiceDeviceService.ts';
import { microphoneProcessingService } from '../../noise/microphoneProcessingService.ts';
import { DeviceRow } from './DeviceRow.tsx';

export function MicrophoneSettings() {
  const { t } = useSettingsTranslation();
  const { t: tVoice } = useTranslation('voice');
  const { permission, isKnown, isLoading, inputSensitivity, isTesting, isHeard } = useStoreValue(
    voiceDeviceService,
    state => ({
      permission: state.permission,
      isKnown: state.setupStatus !== 'idle',
      isLoading: state.isLoading,
      inputSensitivity: state.inputSensitivity,
      isTesting: state.microphoneTestActive,
      isHeard: state.microphoneTestPassed,
    }),
  );
  const percent = Math.round(inputSensitivity * 100);
  const startTest = () =>
    voiceDeviceService.startMicrophoneTest(microphoneProcessingService.createMicrophoneTestConstraints());

  return (
    <section id="voice-settings-microphone" aria-label={t('voice.microphoneTitle')}>
      <DeviceNotes of="microphone" />
      {isKnown && permission !== 'granted' && (
        <SettingRow
          label={t(permission === 'denied' ? 'voice.permissionDenied' : 'voice.permissionNotRequested')}
          hint={
            permission === 'denied'
              ? tVoice(`device.${nameSentence(voiceDeviceService.getPermissionGuidance())}`)
              : t('voice.permissionStartupHint')
          }
          control={
            <Button icon="microphone" busy={isLoading} onClick={() => void voiceDeviceService.refresh(true)}>
              {t('voice.allowMicrophone')}
            </Button>
          }
        />
      )}
      <DeviceRow kind="input" label={t('voice.inputLabel')} none={t('voice.noMicrophones')} />
      <SettingRow
        label={t('voice.testTitle')}
        hint={
          <span role="status">
            {isTesting ? t(isHeard ? 'voice.heard' : 'voice.listening') : t('voice.testPrivacyHint')}
          </span>
        }
        control={
          <>
            {isTesting && <MicrophoneLevel label={t('voice.inputLevelAria')} />}
            <Button onClick={() => (isTesting ? voiceDeviceService.stopMicrophoneTest() : void startTest())}>
              {t(isTesting ? 'voice.stopTest' : 'voice.startTest')}
            </Button>
          </>
        }
      />
      <SettingRow
        label={t('voice.sensitivity', { percent })}
        control={
          <Slider
            className="voice-settings-slider"
            aria-label={t('voice.sensitivityAria')}
            min={0.05}
            max={1}
            step={0.05}
            format={{ style: 'percent' }}
            value={inputSensitivity}
            onChange={value => voiceDeviceService.updateProcessingOptions({ inputSensitivity: value })}
          />
        }
      />
    </section>
  );
}

/** Draws alone: it moves twenty times a second. */
function MicrophoneLevel({ label }: { label: string }) {
  const level = useStoreValue(voiceDeviceService, ({ microphoneLevel }) => microphoneLevel);
  return (
    <div className="voice-settings-level">
      <Progress label={label} value={level} tone="success" />
    </div>
  );
}
