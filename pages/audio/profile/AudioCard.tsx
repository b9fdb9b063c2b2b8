import { EmojiText } from '#chat/emoji/EmojiText.tsx';
import { communityStore } from '#communities/joined/communityStore.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import type { Audible } from '../catalogue/audioDataSource.ts';
import type { PodcastEpisode } from '../catalogue/audioRecords.ts';
import { audioPlayerText } from '../player/audioPlayerText.ts';
import { PlayButton } from '../player/PlayButton.tsx';
import { listenToRadio, playEpisode } from '../player/playAudio.ts';
import './AudioCard.css';
import { isEpisode } from '../catalogue/isEpisode.ts';

interface AudioCardProps {
  item: Audible;
  /** What is heard around an episode. */
  queue: readonly PodcastEpisode[];
  onSave(): Promise<void>;
}

const mostReactions = 3;

/** An episode or a broadcast, to be played in place or opened where it belongs. */
export function AudioCard({ item, queue, onSave }: AudioCardProps) {
  const { t } = audioPlayerText.useTexts();
  const { t: tFeed } = useTranslation('feed');
  const shell = useShell();
  const { id, communityId, title, coverUrl, listenerCount, isSavedByCurrentUser: isSaved } = item;
  const community = useShellValue(
    ({ use }) => use(communityStore),
    all => all.find(one => one.id === communityId)?.name,
  );
  const card = isEpisode(item)
    ? {
        type: 'podcast_episode' as const,
        link: { type: 'podcast', communityId, episodeId: id } as const,
        time: dateTimeService.formatListTime(item.publishedAt),
        canPlay: Boolean(item.audioStoragePath ?? item.audioUrl),
        play: () => playEpisode(shell, item, queue),
      }
    : {
        type: 'radio_session' as const,
        link: { type: 'radio', communityId, sessionId: id } as const,
        time:
          item.status === 'live'
            ? undefined
            : dateTimeService.formatCompactDateTime(item.actualStartedAt ?? item.startsAt),
        canPlay: item.status === 'live',
        play: () => listenToRadio(shell, item),
      };
  const marks: Readonly<Record<string, string>> = {
    scheduled: t('shelf.planned'),
    ended: tFeed('event.card.ended'),
  };
  const mark = isEpisode(item) ? undefined : marks[item.status];
  const reactions = isEpisode(item) ? item.reactionSummary.slice(0, mostReactions) : [];
  const echo = [
    ...(listenerCount > 0
      ? [t(isEpisode(item) ? 'plays' : item.status === 'live' ? 'listening' : 'listeners', { count: listenerCount })]
      : []),
    ...reactions.map(({ emoji, count }) => `${emoji} ${count}`),
  ].join(' · ');
  const save = t(isSaved ? 'shelf.saved' : 'shelf.save');
  return (
    <article className="audio-card ui-voiced">
      <PlaceCover seed={id} picture={coverUrl} height="low" />
      {isEpisode(item) && item.durationSeconds > 0 && <time>{writeDuration(item.durationSeconds)}</time>}
      {card.canPlay && <PlayButton small audio={{ type: card.type, id, title }} onPlay={card.play} />}
      <h3>
        <button type="button" onClick={() => void openDeepLink(shell, card.link)}>
          {title}
        </button>
      </h3>
      <Quiet shown={isSaved}>
        <IconButton
          icon="bookmark"
          size="s"
          label={save}
          aria-label={`${save}: ${title}`}
          pressed={isSaved}
          onClick={onSave}
        />
      </Quiet>
      <small>
        {!card.time && <Tag tone="rose">{t('onAir')}</Tag>}
        {mark && <Tag>{mark}</Tag>} {[card.time, community].filter(Boolean).join(' · ')}
      </small>
      {echo && (
        <small>
          <EmojiText text={echo} communityId={communityId} />
        </small>
      )}
    </article>
  );
}
