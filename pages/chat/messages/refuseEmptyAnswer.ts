import { logSend } from './logSend.ts';
import { classifyMessageSendError, type MessageSendContext } from './messageSendError.ts';

interface EmptyAnswer {
  readonly code: string;
  readonly message: string;
  readonly status?: number;
}

/** The backend has accepted a message and answered without it: whether it is stored, the next attempt tells. */
export function refuseEmptyAnswer(
  context: MessageSendContext,
  run: { readonly attemptCount: number; readonly sessionRefreshAttempted: boolean },
  answer: EmptyAnswer,
  sentence: string,
) {
  const unconfirmed = classifyMessageSendError(answer, context);
  const { attemptCount: attemptNumber, sessionRefreshAttempted } = run;
  const ended = { attemptNumber, durationMs: 0, sessionRefreshAttempted, outcome: 'failure' } as const;
  logSend(context, 'returned empty response', { ...ended, error: unconfirmed });
  const changes = { category: 'server', retryable: true, userMessage: sentence, message: sentence } as const;
  return { ok: false, error: { ...unconfirmed, ...changes } } as const;
}
