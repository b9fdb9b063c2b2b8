import { loggingService } from '#core/logging/loggingService.ts';
import type { MessageSendContext } from './messageSendError.ts';
import { buildMessageSendTelemetry, type MessageSendAttempt } from './messageSendRunner.ts';

const logChannel = 'message-send';
const subjects = { community_message: 'Community message send', direct_message: 'Direct message send' };

/** Notes how a message got to the backend, or why it didn't. */
export function logSend(context: MessageSendContext, event: string, attempt: MessageSendAttempt, more = {}): void {
  const text = `${subjects[context.operation]} ${event}`;
  const fields = { ...buildMessageSendTelemetry(context, attempt), ...more };
  if (attempt.outcome === 'success') loggingService.logInfo(text, fields, logChannel);
  else loggingService.logWarn(text, fields, logChannel);
}

export const logSendAttempt = (context: MessageSendContext, attempt: MessageSendAttempt): void =>
  logSend(context, attempt.outcome === 'success' ? 'attempt completed' : 'attempt failed', attempt);
