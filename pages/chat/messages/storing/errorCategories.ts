import type { MessageSendErrorCategory } from '../messageSendError.ts';

interface CategoryRule {
  readonly category: MessageSendErrorCategory;
  /** Zero means that no answer came. */
  readonly statuses?: readonly number[];
  readonly codes?: readonly string[];
  /** Any of these in what the error says. */
  readonly words?: readonly string[];
  /** For errors that name no code of their own. */
  readonly code: string;
  readonly retryable?: true;
  readonly userMessage: string;
}

/** The first rule that fits an error tells what it is. */
export const categoryRules: readonly CategoryRule[] = [
  {
    category: 'auth',
    statuses: [401],
    codes: ['PGRST301'],
    words: ['jwt expired', 'invalid jwt', 'auth session missing', 'not authenticated', 'authentication required'],
    code: 'MESSAGE_SEND_AUTH',
    userMessage: 'Your session could not be refreshed. Sign in again before retrying.',
  },
  {
    category: 'permission',
    statuses: [403],
    codes: ['42501'],
    words: [
      'channel_emoji_locked',
      'message_send_forbidden',
      'dm_send_forbidden',
      'permission denied',
      'row-level security',
      'not allowed',
    ],
    code: 'MESSAGE_SEND_FORBIDDEN',
    userMessage: 'You do not have permission to send this message.',
  },
  {
    category: 'rate_limit',
    statuses: [429],
    words: ['rate limit', 'too many requests', 'rate_limited'],
    code: 'MESSAGE_SEND_RATE_LIMITED',
    retryable: true,
    userMessage: 'Too many messages were sent. Wait a moment and retry.',
  },
  {
    category: 'conflict',
    statuses: [409],
    codes: ['23505'],
    words: ['idempot', 'duplicate key', 'conflict'],
    code: 'MESSAGE_SEND_CONFLICT',
    userMessage: 'Corvela found an existing send with this message reference and is reconciling it.',
  },
  {
    category: 'timeout',
    codes: ['57014'],
    words: ['aborterror', 'timeout', 'timed out', 'query canceled'],
    code: 'MESSAGE_SEND_TIMEOUT',
    retryable: true,
    userMessage: 'The message service took too long to respond. Retry when the connection is stable.',
  },
  {
    category: 'network',
    statuses: [0],
    words: ['failed to fetch', 'networkerror', 'network request failed', 'load failed', 'offline'],
    code: 'MESSAGE_SEND_NETWORK',
    retryable: true,
    userMessage: 'Corvela could not reach the message service. Check your connection and retry.',
  },
  {
    category: 'validation',
    statuses: [400, 422],
    codes: ['22001', '22P02', '23502', '23503', '23514', 'PGRST102'],
    words: ['validation', 'invalid input', 'foreign key', 'not-null'],
    code: 'MESSAGE_SEND_VALIDATION',
    userMessage: 'The message or its destination is not valid.',
  },
];

export const serverRule: CategoryRule = {
  category: 'server',
  code: 'MESSAGE_SEND_SERVER',
  retryable: true,
  userMessage: 'The message service is temporarily unavailable. Retry in a moment.',
};

export const unknownRule: CategoryRule = {
  category: 'unknown',
  code: 'MESSAGE_SEND_UNKNOWN',
  userMessage: 'The message was not sent.',
};
