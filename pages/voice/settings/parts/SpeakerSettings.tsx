import { isAudioOffered } from '#core/config/isAudioOffered.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Switch } from '#ui/choices/Switch.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { DeviceNotes } from '../../devices/DeviceNotes.tsx';
import { presenceChimePlayer } from '../../devices/presenceChimes.ts';
import { voiceDeviceService } from '../../devices/voiceDeviceService.ts';
import { DeviceRow } from './DeviceRow.tsx';
import { PlaybackVolume } from './PlaybackVolume.tsx';

export function SpeakerSettings() {
  const { t } = useSettingsTranslation();
  const { t: tVoice } = useTranslation('voice');
  const { presenceChimes, isPlaying } = useStoreValue(voiceDeviceService, state => ({
    presenceChimes: state.presenceChimes,
    isPlaying: state.outputTestActive,
  }));

  function setChimes(isOn: boolean) {
    voiceDeviceService.setPresenceChimes(isOn);
    if (!isOn) return;
    presenceChimePlayer.prime();
  }

  return (
    <section id="voice-settings-output" aria-label={t('voice.outputTitle')}>
      <DeviceNotes of="speaker" />
      <DeviceRow kind="output" label={t('voice.speakerOutput')} none={t('voice.systemDefaultOutput')} />
      <div className="voice-settings-actions">
        <Button icon="voice" busy={isPlaying} onClick={() => void voiceDeviceService.testOutput()}>
          {t(isPlaying ? 'voice.playingTestTone' : 'voice.testSpeaker')}
        </Button>
        <Button kind="quiet" onClick={voiceDeviceService.reset}>
          {t('voice.useSystemDefaults')}
        </Button>
      </div>
      <Switch label={tVoice('settings.presenceChimes')} checked={presenceChimes} onChange={setChimes} />
      {isAudioOffered && <PlaybackVolume />}
      <p>{t('voice.outputRoutingNote')}</p>
    </section>
  );
}
