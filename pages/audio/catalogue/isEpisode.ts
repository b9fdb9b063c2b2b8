import type { Audible } from './audioCatalogue.ts';
import type { PodcastEpisode } from './audioRecords.ts';

export const isEpisode = (item: Audible): item is PodcastEpisode => 'durationSeconds' in item;
