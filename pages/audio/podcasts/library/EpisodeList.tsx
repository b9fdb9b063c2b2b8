import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';
import type { Podcast } from '../parts/podcast.ts';
import { EpisodeRow } from './EpisodeRow.tsx';
import './EpisodeList.css';

interface EpisodeListProps {
  podcast: Podcast;
  /** They are heard one after the other. */
  episodes: readonly PodcastEpisode[];
}

export const EpisodeList = ({ podcast, episodes }: EpisodeListProps) => (
  <ul className="audio-episodes">
    {episodes.map(episode => (
      <li key={episode.id}>
        <EpisodeRow podcast={podcast} episode={episode} queue={episodes} />
      </li>
    ))}
  </ul>
);
