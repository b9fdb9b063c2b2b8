import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { isEpisode } from '../../catalogue/isEpisode.ts';
import { PlayButton } from '../../player/PlayButton.tsx';
import { ReminderButton } from '../../reminders/ReminderButton.tsx';
import type { AudioFeedItem } from '../audioFeedItem.ts';
import { openHeard, playHeard } from '../heardActions.ts';

/** Hears it, waits for it, or leads to the station whose broadcast is over. */
export function HeardAction({ heard }: { heard: AudioFeedItem }) {
  const { t } = useTranslation('navigation');
  const shell = useShell();
  const { audio } = heard;
  const { id, title } = audio;
  if (isEpisode(audio) || audio.status === 'live') {
    const type = isEpisode(audio) ? 'podcast_episode' : 'radio_session';
    return <PlayButton kind="soft" audio={{ type, id, title }} onPlay={() => playHeard(shell, heard)} />;
  }
  if (audio.status === 'scheduled') return <ReminderButton broadcast={audio} />;
  return <Button onClick={() => openHeard(shell, heard)}>{t('nav.radio.aria')}</Button>;
}
