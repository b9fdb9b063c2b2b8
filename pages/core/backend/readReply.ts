import { loggingService } from '#core/logging/loggingService.ts';
import type { Field } from '../values/replyFields.ts';

/** Undefined for a reply that doesn't keep to what was agreed. The log learns where, but nothing of what it says. */
export function readReply<Value>(read: Field<Value>, reply: unknown): Value | undefined {
  try {
    return read(reply, 'reply');
  } catch (error) {
    loggingService.logWarn('A reply is not as agreed.', { reason: (error as Error).message }, 'backend');
    return undefined;
  }
}
