import { useEffect } from 'react';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { audioDataSource } from './audioDataSource.ts';
import type { PodcastEpisode, RadioSession } from './audioRecords.ts';
import { readProgress } from './parts/audioRows.ts';

/** The broadcasts of a station, kept current. Draw them with `WhenLoaded`. */
export function useRadioSessions(communityId: string): Loaded<readonly RadioSession[]> {
  const sessions = useLoaded(communityId, () => audioDataSource.listRadioSessions(communityId));
  const { reload, update } = sessions;
  useEffect(
    () =>
      audioDataSource.subscribe('radio', reload, row => {
        if (row.community_id === communityId)
          update(all => all.map(one => (one.id === row.id ? { ...one, ...readProgress(row) } : one)));
      }),
    [communityId, reload, update],
  );
  return sessions;
}

/** The episodes of a podcast community, kept current. Draw them with `WhenLoaded`. */
export function usePodcastEpisodes(communityId: string): Loaded<readonly PodcastEpisode[]> {
  const episodes = useLoaded(communityId, () => audioDataSource.listPodcastEpisodes(communityId));
  const { reload } = episodes;
  useEffect(() => audioDataSource.subscribe('podcast', reload), [reload]);
  return episodes;
}
