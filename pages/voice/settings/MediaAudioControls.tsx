import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { AudioMeasurements } from './parts/AudioMeasurements.tsx';
import { AudioProfileChoice } from './parts/AudioProfileChoice.tsx';
import { ListeningVolumeRows } from './parts/ListeningVolumeRows.tsx';

/** How one's own voice is sent, how loud the others are, and during a call how well both get across. */
export function MediaAudioControls() {
  const { t } = useTranslation('voice');
  const voice = useShell().use(voiceSession);
  const service = useLoaded('voice', async () => ({ ok: true, data: await voice.open() }));
  return (
    <section aria-labelledby="media-audio-title">
      <h3 id="media-audio-title">{t('hdMedia.audioTitle')}</h3>
      <WhenLoaded loaded={service} skeleton={<Skeleton rows={3} />}>
        {opened => (
          <>
            <AudioProfileChoice service={opened} />
            <ListeningVolumeRows volumes={opened} />
            <AudioMeasurements voice={voice} />
          </>
        )}
      </WhenLoaded>
    </section>
  );
}
