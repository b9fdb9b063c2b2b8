import type { MessageReaction } from '#chat/messages/channelMessage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { limitMarks } from '#core/values/limitMarks.ts';
import { parseDate } from '#core/values/parseDate.ts';
import type { FeedComment, MentionFeedItem } from '../items/mentionFeedItem.ts';
import { readFeedAttachments } from './feedAttachments.ts';

export interface FeedCommentRow {
  id: string;
  author_id: string;
  body: string;
  created_at: string;
}

/**
 * A post as the feed's procedures tell it. What it says is read from the message itself. Lists may be null for empty, and
 * numbers for none.
 */
export interface FeedRow {
  message_id: string;
  community_id: string;
  channel_id: string;
  author_id: string;
  mentioned_user_ids: string[] | null;
  source: string;
  title: string | null;
  attachments: unknown;
  reactions: readonly unknown[] | null;
  view_count: number | null;
  comment_count: number | null;
  commenter_ids: string[] | null;
  comment_preview: readonly unknown[] | null;
  popularity_score: number | null;
  is_unread: boolean;
  is_saved: boolean;
  created_at: string;
}

export interface FeedMessageRow {
  id: string;
  body: string;
  community_id: string;
  channel_id: string;
  author_id: string;
  created_at: string;
  edited_at: string | null;
  deleted_at: string | null;
  sequence?: number | null;
}

const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

const isComment = (row: unknown): row is FeedCommentRow =>
  isRecord(row) && [row.id, row.author_id, row.body, row.created_at].every(isText);

export const mapFeedComment = (row: FeedCommentRow): FeedComment => ({
  id: row.id,
  authorId: row.author_id,
  body: limitMarks(row.body),
  createdAt: row.created_at,
});

/** The newest first, whatever their order was. */
export const readFeedComments = (rows: readonly unknown[]): FeedComment[] =>
  rows
    .filter(isComment)
    .map(mapFeedComment)
    .sort((one, other) => Date.parse(other.createdAt) - Date.parse(one.createdAt));

const toCount = (value: number | null): number => Math.max(0, Number(value) || 0);

/** Undefined when the message is gone, has changed its place since the feed was made, or can't be read. */
export function toFeedItem(row: FeedRow, message: FeedMessageRow | undefined): MentionFeedItem | undefined {
  const isSame =
    message?.community_id === row.community_id &&
    message.channel_id === row.channel_id &&
    message.author_id === row.author_id;
  if (!isSame || message.deleted_at || typeof message.body !== 'string') return undefined;
  if (!parseDate(message.created_at) || (message.edited_at !== null && !parseDate(message.edited_at))) return undefined;
  return {
    id: `mention-${row.message_id}`,
    source: row.source === 'following' ? 'following' : 'popular_feed',
    communityId: row.community_id,
    channelId: row.channel_id,
    messageId: row.message_id,
    ...(typeof message.sequence === 'number' && { sequence: message.sequence }),
    authorId: row.author_id,
    mentionedUserIds: row.mentioned_user_ids ?? [],
    ...(row.title && { title: row.title }),
    body: limitMarks(message.body),
    createdAt: message.created_at,
    ...(message.edited_at && { editedAt: message.edited_at }),
    attachments: readFeedAttachments(row.attachments),
    reactions: toReactions(row.reactions ?? []),
    viewCount: toCount(row.view_count),
    commentCount: toCount(row.comment_count),
    commenterIds: row.commenter_ids ?? [],
    commentPreview: readFeedComments(row.comment_preview ?? []).slice(0, 2),
    popularityScore: toCount(row.popularity_score),
    isUnread: row.is_unread,
    isSaved: row.is_saved,
  };
}

/** The most frequent first. */
const toReactions = (rows: readonly unknown[]): MessageReaction[] =>
  rows
    .flatMap(row => {
      const { emoji, count, reacted_by_current_user: isOwn } = isRecord(row) ? row : {};
      return isText(emoji) && typeof count === 'number' && count > 0
        ? { emoji, count, reactedByCurrentUser: isOwn === true }
        : [];
    })
    .sort((one, other) => other.count - one.count || one.emoji.localeCompare(other.emoji));
