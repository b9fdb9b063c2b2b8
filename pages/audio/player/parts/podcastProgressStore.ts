import { ask } from '#core/backend/ask.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { readOwnId, type ServiceBackend } from '#core/backend/serviceBackend.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** Whoever has come so near to the end, in seconds, has heard it all. */
const nearEnd = 5;

const failures = {
  load: failure('AUDIO_REQUEST_FAILED', 'Corvela could not load Podcast resume state.'),
  save: failure('AUDIO_REQUEST_FAILED', 'Corvela could not save Podcast progress.'),
};

export type PodcastProgressStore = ReturnType<typeof createPodcastProgressStore>;

/** How far the person has come in each episode. */
export function createPodcastProgressStore({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const inTurn = createTaskQueues();
  return {
    /** In seconds; 0 for whoever hasn't begun, or has heard it all. */
    get: (episodeId: string): Promise<ServiceResult<number>> =>
      ask(
        getClient,
        client =>
          client
            .from('podcast_playback_progress')
            .select('position_seconds, completed_at')
            .eq('episode_id', episodeId)
            .maybeSingle(),
        failures.load,
        (row: { position_seconds: number; completed_at: string | null } | null) =>
          row && !row.completed_at ? row.position_seconds : 0,
      ),

    save: (episodeId: string, position: number, duration: number): Promise<ServiceResult> =>
      // What was heard last is stored last.
      inTurn(episodeId, () =>
        ask(
          getClient,
          async client => {
            const now = new Date(serverClock.now()).toISOString();
            const length = Math.floor(duration);
            const place = {
              user_id: await readOwnId(client),
              episode_id: episodeId,
              last_played_at: now,
              position_seconds: Math.floor(length ? Math.min(position, length) : position),
              duration_seconds: length,
              completed_at: length && position >= length - nearEnd ? now : null,
            };
            return client.from('podcast_playback_progress').upsert(place, { onConflict: 'user_id,episode_id' });
          },
          failures.save,
        ),
      ),
  };
}
