import { ask } from '#core/backend/ask.ts';
import { readByIds } from '#core/backend/bulkReads.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { normalizePublicIdentifier } from '#core/identifiers/publicIdentifier.ts';
import { extractMentionHandles } from '#core/messaging/mentions.ts';
import { cutText } from '#core/values/cutText.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { PodcastEpisode } from '../catalogue/audioRecords.ts';

const refused = failure('AUDIO_REQUEST_FAILED', 'Corvela could not look for mentions below episodes.');

/** Home quotes so much of it; the rest stands with the episode. */
const longestQuote = 280;

/** Where somebody names the person: in the notes of an episode, or in a comment below it. */
export interface PodcastMention {
  readonly source: 'notes' | 'comment';
  readonly authorId: string;
  readonly body: string;
  readonly createdAt: string;
}

interface CommentRow {
  readonly episode_id: string;
  readonly author_id: string | null;
  readonly body: string;
  readonly created_at: string;
}

const createPodcastMentions = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** By the episode the latest one. What the person has written counts as little as what was taken back. */
  find(
    { userId, username }: { userId: string; username: string },
    episodes: readonly PodcastEpisode[],
  ): Promise<ServiceResult<ReadonlyMap<string, PodcastMention>>> {
    const isMeant = (text: string) => extractMentionHandles(text).includes(normalizePublicIdentifier(username));
    const inNotes = episodes
      .filter(({ authorUserId, description }) => authorUserId !== userId && isMeant(description))
      .map(({ id, authorUserId: authorId, description, publishedAt: createdAt }) => {
        return [id, { source: 'notes', authorId, body: cutText(description, longestQuote), createdAt }] as const;
      });
    return ask(
      getClient,
      client =>
        readByIds<CommentRow>(
          // Who the person is called is learnt in a moment.
          username ? episodes.map(({ id }) => id) : [],
          slice =>
            client
              .from('podcast_episode_comments')
              .select('episode_id, author_id, body, created_at')
              .in('episode_id', slice)
              .is('deleted_at', null)
              .ilike('body', `%@${username}%`)
              .order('created_at'),
        ),
      refused,
      rows => {
        const inComments = rows.flatMap(({ episode_id, author_id: authorId, body, created_at: createdAt }) =>
          authorId && authorId !== userId && isMeant(body)
            ? [[episode_id, { source: 'comment', authorId, body: cutText(body, longestQuote), createdAt }] as const]
            : [],
        );
        return new Map<string, PodcastMention>([...inNotes, ...inComments]);
      },
    );
  },
});

export const podcastMentions = createPodcastMentions(serviceBackend);
