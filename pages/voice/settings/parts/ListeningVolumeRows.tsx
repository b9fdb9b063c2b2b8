import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { ListeningVolumes } from '../../session/voiceOperations.ts';
import { VolumeRow } from './VolumeRow.tsx';

/** What one hears of the others, each kind for itself. */
export function ListeningVolumeRows({ volumes }: { volumes: ListeningVolumes }) {
  const { t } = useTranslation('voice');
  return (
    <>
      <KeptVolume
        label={t('hdMedia.microphoneListening')}
        initial={volumes.getMicrophoneOutputVolume()}
        set={volumes.setMicrophoneOutputVolume}
      />
      <KeptVolume
        label={t('hdMedia.systemListening')}
        initial={volumes.getScreenShareAudioVolume()}
        set={volumes.setScreenShareAudioVolume}
      />
    </>
  );
}

function KeptVolume({ label, initial, set }: { label: string; initial: number; set: (volume: number) => number }) {
  const [volume, setVolume] = useState(initial);
  return <VolumeRow label={label} volume={volume} onChange={next => setVolume(set(next))} />;
}
