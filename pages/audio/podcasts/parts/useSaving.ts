import { pushFailure } from '#shell/notices/socialError.ts';
import { audioCatalogue } from '../../catalogue/audioCatalogue.ts';
import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';
import type { Podcast } from './podcast.ts';

/** Keeps an episode for later, or no longer. People see it at once. */
export function useSaving({ episodes: { update } }: Pick<Podcast, 'episodes'>) {
  return async ({ id, isSavedByCurrentUser: wasSaved }: PodcastEpisode): Promise<void> => {
    const mark = (isSavedByCurrentUser: boolean) =>
      update(all => all.map(one => (one.id === id ? { ...one, isSavedByCurrentUser } : one)));
    mark(!wasSaved);
    const answer = await audioCatalogue.setSaved('podcast_episode', id, !wasSaved);
    if (answer.ok) return;
    mark(wasSaved);
    pushFailure(answer.error);
  };
}
