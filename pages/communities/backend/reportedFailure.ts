import { loggingService } from '#core/logging/loggingService.ts';
import { failure } from '#core/values/serviceResult.ts';

/** For a refusal that hides its reason from people: the log has it. */
export function reportedFailure<Code extends string>(code: Code, message: string, reason: unknown) {
  loggingService.logWarn(message, { code, reason }, 'communities');
  return failure(code, message);
}
