import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';

export const isPlayable = (episode: PodcastEpisode | undefined): boolean =>
  Boolean(episode?.audioStoragePath ?? episode?.audioUrl);
