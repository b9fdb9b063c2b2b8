import type { ForumPost } from '../forumPostService.ts';

export interface ForumPostRecord {
  id: string;
  community_id: string;
  channel_id: string;
  parent_message_id: string;
  thread_id: string;
  title: string;
  body: string;
  author_id: string;
  tags: string[] | null;
  created_at: string;
  status: ForumPost['status'];
}

export const postColumns =
  'id, community_id, channel_id, parent_message_id, thread_id, title, body, author_id, tags, created_at, status';

export const mapForumPostRow = (
  row: ForumPostRecord,
  replyCount: number | undefined,
  lastActivityAt = row.created_at,
): ForumPost => ({
  id: row.id,
  communityId: row.community_id,
  channelId: row.channel_id,
  parentMessageId: row.parent_message_id,
  threadId: row.thread_id,
  title: row.title,
  body: row.body,
  authorId: row.author_id,
  tags: row.tags ?? [],
  ...(replyCount !== undefined && { replyCount }),
  lastActivityAt,
  createdAt: row.created_at,
  status: row.status,
});
