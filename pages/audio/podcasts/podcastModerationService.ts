import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { settleRemoval } from './settleRemoval.ts';

const refusals = {
  comment: failure('AUDIO_PERMISSION_DENIED', 'This Podcast comment moderation action was rejected.'),
  episode: failure('AUDIO_PERMISSION_DENIED', 'This Podcast episode moderation action was rejected.'),
  find: failure('NOT_FOUND', 'This Podcast comment is no longer visible.'),
};

export const shortestReason = 10;
export const longestReason = 500;

/** What moderators do about comments and episodes. The reason is kept in the log of the community. */
function createPodcastModerationService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    async moderateComment(id: string, reason: string): Promise<ServiceResult> {
      const answer = await ask(
        getClient,
        client => client.rpc('moderate_podcast_comment', { target_comment_id: id, moderation_reason: reason.trim() }),
        refusals.comment,
        (isRemoved: unknown) => isRemoved === true || null,
      );
      return settleRemoval({ getClient }, answer, id);
    },
    moderateEpisode: (id: string, action: 'archive' | 'unpublish', reason: string): Promise<ServiceResult> => {
      const decision = { target_episode_id: id, moderation_action: action, moderation_reason: reason.trim() };
      return ask(getClient, client => client.rpc('moderate_podcast_episode', decision), refusals.episode);
    },
    /** Where somebody has written a comment. */
    findEpisodeId: (commentId: string): Promise<ServiceResult<string>> =>
      ask(
        getClient,
        client => client.from('podcast_episode_comments').select('episode_id').eq('id', commentId).maybeSingle(),
        refusals.find,
        (row: { episode_id: string } | null) => row?.episode_id,
      ),
  };
}

export const podcastModerationService = createPodcastModerationService(serviceBackend);
