import type { Audible } from '../catalogue/audioCatalogue.ts';
import type { PodcastEpisode } from '../catalogue/audioRecords.ts';

export const isEpisode = (item: Audible): item is PodcastEpisode => 'durationSeconds' in item;
