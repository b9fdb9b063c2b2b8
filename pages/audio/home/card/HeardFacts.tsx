import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import type { Audible } from '../../catalogue/audioDataSource.ts';
import { isEpisode } from '../../catalogue/isEpisode.ts';
import { audioPlayerText } from '../../player/audioPlayerText.ts';

/** What it is, when it is heard or how long it takes, and by how many. */
export function HeardFacts({ audio }: { audio: Audible }) {
  const { t } = audioPlayerText.useTexts();
  const { t: tFeed } = useTranslation('feed');
  const isLive = !isEpisode(audio) && audio.status === 'live';
  const kind = () => {
    if (isEpisode(audio)) return t('home.episode');
    if (isLive) return tFeed('home.liveNowTitle');
    return audio.status === 'ended' ? tFeed('event.card.ended') : t('home.planned');
  };
  const facts = [
    isEpisode(audio) && writeDuration(audio.durationSeconds),
    !isEpisode(audio) && !isLive && dateTimeService.formatEventStart(audio.actualStartedAt ?? audio.startsAt),
    audio.listenerCount > 0 &&
      t(isLive ? 'listening' : isEpisode(audio) ? 'plays' : 'listeners', { count: audio.listenerCount }),
  ];
  return (
    <small>
      <Tag tone={isLive ? 'live' : 'neutral'}>{kind()}</Tag> {facts.filter(Boolean).join(' · ')}
    </small>
  );
}
