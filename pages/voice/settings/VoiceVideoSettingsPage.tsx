import { useEffect } from 'react';
import type { SettingsFocus } from '#core/settings/settingsService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { DmCallDiagnostics } from '../calls/DmCallDiagnostics.tsx';
import { voiceDeviceService } from '../devices/voiceDeviceService.ts';
import { MediaAudioControls } from './MediaAudioControls.tsx';
import { CameraSettings } from './parts/CameraSettings.tsx';
import { MicrophoneSettings } from './parts/MicrophoneSettings.tsx';
import { NoiseShieldSettings } from './parts/NoiseShieldSettings.tsx';
import { ScreenSettings } from './parts/ScreenSettings.tsx';
import { SpeakerSettings } from './parts/SpeakerSettings.tsx';
import './VoiceVideoSettingsPage.css';

const places: Partial<Record<SettingsFocus, string>> = {
  'voice-microphone': 'voice-settings-microphone',
  'voice-output': 'voice-settings-output',
};

/** Opens neither microphone nor camera before somebody asks for it. */
export function VoiceVideoSettingsPage() {
  const { t } = useSettingsTranslation();
  const isSupported = useStoreValue(voiceDeviceService, state => state.isSupported);
  const focus = useShellValue(
    shell => shell.overlays,
    ({ settingsFocus }) => settingsFocus,
  );

  useEffect(() => {
    void voiceDeviceService.refresh();
    return voiceDeviceService.stopTests;
  }, []);
  useEffect(() => {
    if (focus) document.getElementById(places[focus] ?? '')?.scrollIntoView({ block: 'start' });
  }, [focus]);

  if (!isSupported) return <p>{t('voice.unsupported')}</p>;
  return (
    <>
      <MicrophoneSettings />
      <NoiseShieldSettings />
      <SpeakerSettings />
      <MediaAudioControls />
      <CameraSettings />
      <ScreenSettings />
      <DmCallDiagnostics />
    </>
  );
}
