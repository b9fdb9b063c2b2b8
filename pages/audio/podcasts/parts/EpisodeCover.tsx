import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';
import './EpisodeCover.css';

/** Square, and large where the episode is open. */
export const EpisodeCover = ({ episode, large }: { episode: PodcastEpisode; large?: boolean }) => (
  <span className="audio-cover" data-large={large}>
    <PlaceCover seed={episode.id} picture={episode.coverUrl} height={large ? 'tall' : 'strip'} />
  </span>
);
