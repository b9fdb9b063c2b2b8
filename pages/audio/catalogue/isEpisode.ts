import type { Audible } from './audioDataSource.ts';
import type { PodcastEpisode } from './audioRecords.ts';

export const isEpisode = (item: Audible): item is PodcastEpisode => 'durationSeconds' in item;
