import type { PodcastComment } from './audioRecords.ts';

export interface PodcastCommentRow {
  readonly id: string;
  readonly episode_id: string;
  readonly author_id: string | null;
  readonly reply_to_comment_id: string | null;
  readonly body: string;
  readonly created_at: string;
  readonly updated_at: string;
}

export const toPodcastComment = (row: PodcastCommentRow, userId: string | undefined): PodcastComment => ({
  id: row.id,
  authorId: row.author_id,
  body: row.body,
  replyToCommentId: row.reply_to_comment_id,
  createdAt: row.created_at,
  updatedAt: row.updated_at,
  isOwn: row.author_id !== null && row.author_id === userId,
});
