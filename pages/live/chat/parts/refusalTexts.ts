type Reason = 'chat.signIn' | 'chat.restricted' | 'chat.onlySubscribers' | 'chat.rateLimited';

/** Why a message isn't in the chat, where there is more to say than that. */
export const refusalTexts: Readonly<Record<string, Reason | undefined>> = {
  AUTH_REQUIRED: 'chat.signIn',
  LIVE_FORBIDDEN: 'chat.restricted',
  MESSAGE_SEND_FORBIDDEN: 'chat.restricted',
  CHANNEL_SUBSCRIBERS_ONLY: 'chat.onlySubscribers',
  RATE_LIMITED: 'chat.rateLimited',
};

const lasting = ['VALIDATION_ERROR', 'CHANNEL_EMOJI_LOCKED', 'CHANNEL_SUBSCRIBERS_ONLY'];

/** Everything else may pass by itself, such as a lost connection. */
export const canSendAgain = (code: string): boolean =>
  code === 'RATE_LIMITED' || !(lasting.includes(code) || refusalTexts[code]);
