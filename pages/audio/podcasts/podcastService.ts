import { ask } from '#core/backend/ask.ts';
import { isStoredAlready } from '#core/backend/isStoredAlready.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { readOwnId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { PodcastComment, PodcastEpisode } from '../catalogue/audioRecords.ts';
import { findOnly } from '../catalogue/findOnly.ts';
import { type PodcastCommentRow, toPodcastComment } from '../catalogue/podcastComment.ts';
import { settleRemoval } from './settleRemoval.ts';

const refusals = {
  list: failure('AUDIO_REQUEST_FAILED', 'Corvela could not load the comments.'),
  comment: failure('AUDIO_REQUEST_FAILED', 'Corvela could not add this comment.'),
  edit: failure('AUDIO_REQUEST_FAILED', 'You cannot edit this Podcast comment.'),
  delete: failure('AUDIO_REQUEST_FAILED', 'You cannot delete this Podcast comment.'),
  progress: failure('AUDIO_REQUEST_FAILED', 'Corvela could not load Podcast resume state.'),
  listen: failure('AUDIO_REQUEST_FAILED', 'Corvela could not save Podcast progress.'),
  forget: failure('AUDIO_REQUEST_FAILED', 'Corvela could not clear Podcast progress.'),
};

export const longestComment = 4_000;
/** The newest ones; nobody reads further back at once. */
export const mostComments = 200;

export type Progress = 'unplayed' | 'inProgress' | 'listened';

interface ProgressRow {
  readonly episode_id: string;
  readonly position_seconds: number;
  readonly completed_at: string | null;
}

/** What listeners do with an episode. */
function createPodcastService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  /** Nobody changes what others have said: there is nothing of theirs to be found. */
  async function change(id: string, changes: object, otherwise: typeof refusals.edit) {
    const answer = await ask(
      getClient,
      async client => {
        const own = { id, author_id: await readOwnId(client) };
        const comments = client.from('podcast_episode_comments').update(changes).match(own).is('deleted_at', null);
        return comments.select<string, PodcastCommentRow>('*');
      },
      otherwise,
      (rows: readonly PodcastCommentRow[]) => rows.map(row => toPodcastComment(row, row.author_id ?? undefined)),
    );
    return findOnly(answer, 'There was no such comment of this person.');
  }

  return {
    /** The newest first. */
    listComments: (episodeId: string): Promise<ServiceResult<readonly PodcastComment[]>> =>
      ask(
        getClient,
        async client => {
          const userId = await readOwnId(client);
          const answer = await client
            .from('podcast_episode_comments')
            .select<string, PodcastCommentRow>('*')
            .eq('episode_id', episodeId)
            .is('deleted_at', null)
            .order('created_at', { ascending: false })
            .limit(mostComments);
          return answer.error ? answer : { ...answer, data: answer.data.map(row => toPodcastComment(row, userId)) };
        },
        refusals.list,
      ),
    /** Whoever asks keeps the id for another attempt with the same words. */
    commentOnPodcastEpisode: (id: string, episodeId: string, body: string): Promise<ServiceResult<PodcastComment>> =>
      ask(
        getClient,
        async client => {
          const comments = client.from('podcast_episode_comments');
          const comment = { id, episode_id: episodeId, author_id: await readOwnId(client), body: body.trim() };
          const store = () => comments.insert(comment).select<string, PodcastCommentRow>('*').single();
          const first = await store();
          // By its id nobody says it twice. Whoever read that it may have failed would change a word, and have two.
          const answer = first.status === 0 ? await store() : first;
          if (!isStoredAlready(answer.error)) return answer;
          return comments.select<string, PodcastCommentRow>('*').eq('id', id).single();
        },
        refusals.comment,
        (row: PodcastCommentRow) => toPodcastComment(row, row.author_id ?? undefined),
      ),
    editPodcastComment: (id: string, body: string) => change(id, { body: body.trim() }, refusals.edit),
    async deletePodcastComment(id: string): Promise<ServiceResult> {
      const answer = await change(id, { deleted_at: new Date(serverClock.now()).toISOString() }, refusals.delete);
      return settleRemoval({ getClient }, answer, id);
    },

    /** How far the person has come. Episodes that they haven't begun are missing. */
    getPlaybackProgress: (): Promise<ServiceResult<ReadonlyMap<string, Progress>>> =>
      ask(
        getClient,
        client =>
          client
            .from('podcast_playback_progress')
            .select<string, ProgressRow>('episode_id, position_seconds, completed_at')
            .order('last_played_at', { ascending: false })
            .limit(500),
        refusals.progress,
        (rows: readonly ProgressRow[]) =>
          new Map(
            rows
              .filter(row => row.completed_at || row.position_seconds > 0)
              .map(row => [row.episode_id, row.completed_at ? 'listened' : 'inProgress']),
          ),
      ),
    markPodcastEpisodeListened: (
      { id, durationSeconds }: PodcastEpisode,
      isListened: boolean,
    ): Promise<ServiceResult> =>
      ask(
        getClient,
        async client => {
          const place = { user_id: await readOwnId(client), episode_id: id };
          const progress = client.from('podcast_playback_progress');
          if (!isListened) return progress.delete().match(place);
          const now = new Date(serverClock.now()).toISOString();
          const whole = { position_seconds: durationSeconds, duration_seconds: durationSeconds };
          const heard = { ...place, ...whole, last_played_at: now, completed_at: now };
          return progress.upsert(heard, { onConflict: 'user_id,episode_id' });
        },
        isListened ? refusals.listen : refusals.forget,
      ),
  };
}

export const podcastService = createPodcastService(serviceBackend);
