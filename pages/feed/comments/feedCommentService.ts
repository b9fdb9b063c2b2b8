import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { FeedComment } from '../items/mentionFeedItem.ts';
import { type FeedCommentRow, mapFeedComment, readFeedComments } from '../reading/feedRow.ts';
import type { CommentDraft } from './commentDrafts.ts';

interface SentComment extends Pick<CommentDraft, 'clientMessageId'> {
  readonly messageId: string;
  readonly body: string;
}

const mostComments = 100;
const refusals = {
  list: failure('FEED_COMMENTS_UNAVAILABLE'),
  send: failure('FEED_COMMENT_FAILED'),
};

const createFeedCommentService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** The newest first. */
  listFeedComments: (messageId: string): Promise<ServiceResult<readonly FeedComment[]>> =>
    ask(
      getClient,
      client => client.rpc('list_message_feed_comments', { target_message_id: messageId, result_limit: mostComments }),
      refusals.list,
      (rows: readonly unknown[] | null) => rows && readFeedComments(rows),
    ),

  sendFeedComment: ({ messageId, body, clientMessageId }: SentComment): Promise<ServiceResult<FeedComment>> =>
    ask(
      getClient,
      client =>
        client.rpc('send_message_feed_comment_v1', {
          target_message_id: messageId,
          comment_body: body,
          target_client_message_id: clientMessageId,
        }),
      refusals.send,
      (rows: FeedCommentRow[] | null) => rows?.[0] && mapFeedComment(rows[0]),
    ),
});

export const feedCommentService = createFeedCommentService(serviceBackend);
