import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { voiceDeviceService } from '../../devices/voiceDeviceService.ts';
import { microphoneProcessingService } from '../../noise/microphoneProcessingService.ts';
import { voiceSession } from '../../session/voiceSession.ts';

/** How one's own voice is made clear. A test that runs and a call both follow at once. */
export function ProcessingSettings() {
  const { t } = useSettingsTranslation();
  const voice = useShell().use(voiceSession);
  const { settings, supported, mode } = useStoreValue(microphoneProcessingService, state => ({
    settings: state.settings,
    supported: state.capabilities.constraints,
    mode: state.requestedMode,
  }));

  function change(apply: () => void) {
    apply();
    void voice.service?.reapplyMicrophoneProcessing();
    if (voiceDeviceService.getSnapshot().microphoneTestActive)
      void voiceDeviceService.startMicrophoneTest(microphoneProcessingService.createMicrophoneTestConstraints());
  }
  const hint = (isSupported: boolean, text: string) => (isSupported ? text : t('voice.notSupportedRuntime'));

  return (
    <section id="voice-settings-processing" aria-labelledby="voice-settings-processing-title">
      <h3 id="voice-settings-processing-title">{t('voice.processingTitle')}</h3>
      <Switch
        label={t('voice.noiseSuppression')}
        hint={hint(supported.noiseSuppression, t('voice.noiseHintSupported'))}
        disabled={!supported.noiseSuppression}
        checked={supported.noiseSuppression && mode !== 'off'}
        onChange={isOn => change(() => microphoneProcessingService.requestMode(isOn ? 'standard' : 'off'))}
      />
      <Switch
        label={t('voice.echoCancellation')}
        hint={hint(supported.echoCancellation, t('voice.echoHintSupported'))}
        disabled={!supported.echoCancellation}
        checked={supported.echoCancellation && settings.echoCancellation}
        onChange={echoCancellation => change(() => microphoneProcessingService.updateSettings({ echoCancellation }))}
      />
      <Switch
        label={t('voice.autoGain')}
        hint={hint(supported.autoGainControl, t('voice.autoGainHintSupported'))}
        disabled={!supported.autoGainControl}
        checked={supported.autoGainControl && settings.autoGainControl}
        onChange={autoGainControl => change(() => microphoneProcessingService.updateSettings({ autoGainControl }))}
      />
    </section>
  );
}
