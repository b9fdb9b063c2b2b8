import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';
import { audioPlayerText } from '../../player/audioPlayerText.ts';
import './EpisodeFacts.css';
import type { Progress } from '../podcastService.ts';
import { podcastText } from './podcastText.ts';
import { writeMinutes } from './writeMinutes.ts';

interface EpisodeFactsProps {
  episode: PodcastEpisode;
  progress: Progress | undefined;
  /** Whose it is, where several episodes stand together. */
  author?: string | undefined;
  /** On its own page, what nobody has begun says so. */
  isOpen?: boolean;
}

/** When it came out, how long it takes, and how far the person has come. */
export function EpisodeFacts({ episode, progress, author, isOpen }: EpisodeFactsProps) {
  const { t, locale } = podcastText.useTexts();
  const { t: tPlayer } = audioPlayerText.useTexts();
  const { publishedAt, durationSeconds, isExplicit, status, commentCount, listenerCount } = episode;
  return (
    <div className="audio-facts">
      {author && <span>{author}</span>}
      <time dateTime={publishedAt}>{dateTimeService.formatListTime(publishedAt)}</time>
      {durationSeconds > 0 && <span>{writeMinutes(durationSeconds, locale)}</span>}
      {listenerCount > 0 && <span>{tPlayer('plays', { count: listenerCount })}</span>}
      {commentCount > 0 && (
        <span>
          <Icon name="chat" size="sm" title={t('comments.title')} /> {commentCount}
        </span>
      )}
      {status !== 'published' && <Tag>{t(`episode.${status}`)}</Tag>}
      {isExplicit && <Tag tone="warning">{t('episode.explicit')}</Tag>}
      {progress && (progress !== 'unplayed' || (isOpen && status === 'published')) && (
        <Tag tone={progress === 'inProgress' ? 'accent' : 'neutral'}>{t(`episode.${progress}`)}</Tag>
      )}
    </div>
  );
}
