/** A message between two people as the backend stores it. */
export interface DirectMessage {
  readonly id: string;
  readonly conversationId: string;
  readonly authorId: string;
  readonly body: string;
  /** The sender's own reference: it tells that two copies are one message. */
  readonly clientMessageId?: string;
  readonly replyToMessageId?: string;
  readonly createdAt: string;
  readonly editedAt?: string;
  readonly deletedAt?: string;
}

export interface DirectMessageRecord {
  id: string;
  conversation_id: string;
  author_id: string;
  body: string | null;
  client_message_id: string | null;
  reply_to_message_id: string | null;
  created_at: string;
  edited_at: string | null;
  deleted_at: string | null;
}

export const directMessageColumns =
  'id, conversation_id, author_id, body, client_message_id, reply_to_message_id, created_at, edited_at, deleted_at';

export const mapDirectMessageRow = (row: DirectMessageRecord): DirectMessage => ({
  id: row.id,
  conversationId: row.conversation_id,
  authorId: row.author_id,
  body: row.body ?? '',
  ...(row.client_message_id && { clientMessageId: row.client_message_id }),
  ...(row.reply_to_message_id && { replyToMessageId: row.reply_to_message_id }),
  createdAt: row.created_at,
  ...(row.edited_at && { editedAt: row.edited_at }),
  ...(row.deleted_at && { deletedAt: row.deleted_at }),
});
