import { limitMarks } from '#core/values/limitMarks.ts';
import type { ThreadMessage, ThreadRecord } from '../threadService.ts';

export const threadMessageColumns = 'id, thread_id, author_id, body, created_at, edited_at';

export interface ThreadMessageRow {
  id: string;
  thread_id: string | null;
  author_id: string;
  body: string;
  created_at: string;
  edited_at?: string | null;
  deleted_at?: string | null;
}

export interface ThreadRow {
  id: string;
  community_id: string;
  channel_id: string;
  parent_message_id: string;
  name: string;
  created_by: string;
  created_at: string;
  archived_at: string | null;
}

export const mapThreadRow = (row: ThreadRow): ThreadRecord => ({
  id: row.id,
  communityId: row.community_id,
  channelId: row.channel_id,
  parentMessageId: row.parent_message_id,
  name: row.name,
  createdBy: row.created_by,
  createdAt: row.created_at,
  ...(row.archived_at && { archivedAt: row.archived_at }),
});

export const mapThreadMessageRow = (row: ThreadMessageRow, threadId: string): ThreadMessage => ({
  id: row.id,
  threadId: row.thread_id ?? threadId,
  authorId: row.author_id,
  body: limitMarks(row.body),
  createdAt: row.created_at,
  ...(row.edited_at && { editedAt: row.edited_at }),
  ...(row.deleted_at && { deletedAt: row.deleted_at }),
});
