import { use } from 'react';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { Quiet } from '#ui/lists/Quiet.tsx';
import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';
import { useSaving } from '../../catalogue/useSaving.ts';
import { AudioCover } from '../../frame/AudioCover.tsx';
import { EpisodeFacts } from '../parts/EpisodeFacts.tsx';
import { isPlayable } from '../parts/isPlayable.ts';
import { PlayEpisode } from '../parts/PlayEpisode.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { editEpisode, openEpisode } from '../parts/podcastPlace.ts';
import { podcastText } from '../parts/podcastText.ts';

interface EpisodeRowProps {
  podcast: Podcast;
  episode: PodcastEpisode;
  queue: readonly PodcastEpisode[];
}

export function EpisodeRow({ podcast, episode, queue }: EpisodeRowProps) {
  const { t } = podcastText.useTexts();
  const shell = useShell();
  const { title, description, isSavedByCurrentUser: isSaved, status } = episode;
  const save = useSaving('podcast_episode', podcast.episodes, t('episode.saveFailed'));
  const isOut = status === 'published';
  const { edits } = podcast.rights;
  /** Whoever comes to a draft wants to go on with it. */
  const open = () => (isOut || !edits ? openEpisode(shell, episode) : editEpisode(shell, episode));
  return (
    <article className="audio-episode ui-voiced">
      <AudioCover audio={episode} />
      <div>
        <h4 aria-level={4 - use(HeadingLift)}>
          <button type="button" onClick={() => void open()}>
            {title}
          </button>
        </h4>
        {description && <p>{description}</p>}
        <EpisodeFacts
          episode={episode}
          progress={podcast.progress.of(episode.id)}
          author={findPerson(shell, episode.authorUserId)?.displayName ?? t('episode.creator')}
        />
      </div>
      {isOut && edits && (
        <Quiet>
          <IconButton
            icon="edit"
            label={t('episode.edit')}
            aria-label={`${t('episode.edit')}: ${title}`}
            onClick={() => void editEpisode(shell, episode)}
          />
        </Quiet>
      )}
      {isOut && (
        <Quiet shown={isSaved}>
          <IconButton
            icon="bookmark"
            label={t(isSaved ? 'episode.saved' : 'episode.save')}
            aria-label={t(isSaved ? 'episode.unsaveNamed' : 'episode.saveNamed', { title })}
            pressed={isSaved}
            onClick={() => save(episode)}
          />
        </Quiet>
      )}
      {isPlayable(episode) && <PlayEpisode small episode={episode} queue={queue} />}
    </article>
  );
}
