import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { voiceDeviceService } from '../../devices/voiceDeviceService.ts';
import { microphoneProcessingService } from '../../noise/microphoneProcessingService.ts';
import { noiseShieldActions } from '../../rooms/noiseShieldActions.ts';
import { NoiseResult } from './NoiseResult.tsx';

/** How one's own voice is made clear. */
export function NoiseShieldSettings() {
  const { t } = useSettingsTranslation();
  const { choose, change } = useShell().use(noiseShieldActions);
  const { settings, supported, mode } = useStoreValue(microphoneProcessingService, state => ({
    settings: state.settings,
    supported: state.capabilities.constraints,
    mode: state.requestedMode,
  }));
  const hint = (isSupported: boolean, text: string) => (isSupported ? text : t('voice.notSupportedRuntime'));

  const remember = (rememberForDevice: boolean) =>
    microphoneProcessingService.updateSettings({
      rememberForDevice,
      preferredInputDeviceId: voiceDeviceService.getSnapshot().selectedInputId,
    });

  return (
    <section id="voice-settings-noise" aria-labelledby="voice-settings-noise-title">
      <h3 id="voice-settings-noise-title">{t('voice.processingTitle')}</h3>
      <Switch
        label={t('voice.noiseSuppression')}
        hint={hint(supported.noiseSuppression, t('voice.noiseHintSupported'))}
        disabled={!supported.noiseSuppression}
        checked={supported.noiseSuppression && mode !== 'off'}
        onChange={isOn => choose(isOn ? 'standard' : 'off')}
      />
      <NoiseResult />
      <Switch
        label={t('voice.echoCancellation')}
        hint={hint(supported.echoCancellation, t('voice.echoHintSupported'))}
        disabled={!supported.echoCancellation}
        checked={supported.echoCancellation && settings.echoCancellation}
        onChange={echoCancellation => change({ echoCancellation })}
      />
      <Switch
        label={t('voice.autoGain')}
        hint={hint(supported.autoGainControl, t('voice.autoGainHintSupported'))}
        disabled={!supported.autoGainControl}
        checked={supported.autoGainControl && settings.autoGainControl}
        onChange={autoGainControl => change({ autoGainControl })}
      />
      <Switch
        label={t('voice.noiseRemember')}
        hint={t('voice.noiseRememberHint')}
        checked={settings.rememberForDevice}
        onChange={remember}
      />
    </section>
  );
}
