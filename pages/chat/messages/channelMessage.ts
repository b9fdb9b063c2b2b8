import { limitMarks } from '#core/values/limitMarks.ts';
import type { MessageAttachment } from '../files/messageAttachment.ts';

/** One emoji on one message. */
export interface MessageReaction {
  readonly emoji: string;
  readonly count: number;
  readonly reactedByCurrentUser: boolean;
}

export interface ReactionSummary extends MessageReaction {
  readonly messageId: string;
}

/** A message of a channel as the backend stores it. */
export interface ChannelMessage {
  readonly id: string;
  readonly communityId: string;
  readonly channelId: string;
  readonly authorId: string;
  readonly body: string;
  /** The sender's own reference: it tells that two copies are one message. */
  readonly clientMessageId: string | null;
  /** Its place in the channel. */
  readonly sequence: number | null;
  readonly createdAt: string;
  /** Also the version that an edit or a deletion refers to. */
  readonly editedAt: string | null;
  readonly deletedAt: string | null;
  readonly replyToMessageId: string | null;
  /** Null at the top level of the channel. */
  readonly threadId: string | null;
  readonly webhookId?: string;
  readonly webhookName?: string;
  /** Absent when nobody could say, which differs from an empty list. */
  readonly reactions?: readonly MessageReaction[];
  /** Without addresses. Absent when there are none, empty when nobody could say. */
  readonly files?: readonly MessageAttachment[] | undefined;
}

/** What every reader of the table `messages` selects. */
export const CHANNEL_MESSAGE_COLUMNS =
  'id, community_id, channel_id, author_id, body, client_message_id, sequence, created_at, edited_at, deleted_at, reply_to_message_id, thread_id, webhook_id, webhook_name';

export interface ChannelMessageRow {
  id: string;
  community_id: string;
  channel_id: string;
  author_id: string;
  body: string;
  client_message_id: string | null;
  sequence: number | null;
  created_at: string;
  edited_at: string | null;
  deleted_at: string | null;
  reply_to_message_id: string | null;
  thread_id: string | null;
  webhook_id?: string | null;
  webhook_name?: string | null;
}

export const mapChannelMessageRow = (row: ChannelMessageRow): ChannelMessage => ({
  id: row.id,
  communityId: row.community_id,
  channelId: row.channel_id,
  authorId: row.author_id,
  body: limitMarks(row.body),
  clientMessageId: row.client_message_id,
  sequence: row.sequence,
  createdAt: row.created_at,
  editedAt: row.edited_at,
  deletedAt: row.deleted_at,
  replyToMessageId: row.reply_to_message_id,
  threadId: row.thread_id,
  ...(row.webhook_id && { webhookId: row.webhook_id }),
  ...(row.webhook_name && { webhookName: row.webhook_name }),
});
