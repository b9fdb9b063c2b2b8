import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';
import { AudioArticle } from '../../frame/AudioArticle.tsx';
import { AudioReactions } from '../../reactions/AudioReactions.tsx';
import { EpisodeFate } from '../editor/EpisodeFate.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { openPodcastSection } from '../parts/podcastPlace.ts';
import { podcastText } from '../parts/podcastText.ts';
import { EpisodeComments } from './EpisodeComments.tsx';
import { EpisodeHeadline } from './EpisodeHeadline.tsx';
import { RelatedEpisodes } from './RelatedEpisodes.tsx';
import './PodcastEpisodeDetail.css';

export interface EpisodeProps {
  podcast: Podcast;
  episode: PodcastEpisode;
}

export function PodcastEpisodeDetail({ podcast, episode }: EpisodeProps) {
  const { t } = podcastText.useTexts();
  const shell = useShell();
  const { title, description, tags, status } = episode;
  return (
    <AudioArticle
      title={title}
      back={t('episode.all')}
      onBack={() => void openPodcastSection(shell, episode, 'episodes')}
      // Whoever edits episodes finds it there.
      actions={!podcast.rights.edits && <EpisodeFate podcast={podcast} episode={episode} />}
    >
      <EpisodeHeadline podcast={podcast} episode={episode} />
      {description && <p className="audio-about">{renderLinkedText(description)}</p>}
      {tags.length > 0 && (
        <p className="audio-episode-tags">
          {tags.map(tag => (
            <Tag key={tag} size="m">
              {tag}
            </Tag>
          ))}
        </p>
      )}
      <AudioReactions
        type="podcast_episode"
        audio={episode}
        isOffered={podcast.rights.reacts && status === 'published'}
        onChange={podcast.episodes.reload}
      />
      <EpisodeComments podcast={podcast} episode={episode} />
      <RelatedEpisodes podcast={podcast} episode={episode} />
    </AudioArticle>
  );
}
