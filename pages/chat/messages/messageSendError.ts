/** What a send is about: its errors and log entries name it. */
export interface MessageSendContext {
  readonly operation: 'community_message' | 'direct_message';
  readonly correlationId: string;
  readonly actorId: string;
  readonly communityId?: string;
  readonly channelId?: string;
  readonly conversationId?: string;
  readonly clientMessageId: string;
}

export type MessageSendErrorCategory =
  'auth' | 'permission' | 'validation' | 'rate_limit' | 'conflict' | 'network' | 'timeout' | 'server' | 'unknown';

/** Why a message was not sent. A text tells it to people, `retryable` to those who may try again. */
export interface MessageSendError {
  readonly category: MessageSendErrorCategory;
  readonly code: string;
  /** The database's own code. */
  readonly postgresCode?: string;
  readonly httpStatus?: number;
  readonly retryable: boolean;
  readonly userMessage: string;
  readonly message: string;
  readonly correlationId: string;
  readonly operation: MessageSendContext['operation'];
  readonly details?: string;
  readonly hint?: string;
  /** How long the backend asks to wait. */
  readonly retryAfterMs?: number;
}

export declare function classifyMessageSendError(error: unknown, context: MessageSendContext): MessageSendError;

/** Tells a classified failure of a send from every other error. */
export declare function isMessageSendError(value: unknown): value is MessageSendError;
