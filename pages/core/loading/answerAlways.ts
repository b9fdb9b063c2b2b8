import { loggingService } from '../logging/loggingService.ts';
import { failure, type ServiceResult } from '../values/serviceResult.ts';

/**
 * Services don't raise. Should one do so all the same, nobody waits for it for ever: the place offers to try again, and the
 * dialog can be closed.
 */
export async function answerAlways<Answer extends ServiceResult | undefined>(
  run: () => Promise<Answer>,
): Promise<Answer | ReturnType<typeof failure>> {
  try {
    return await run();
  } catch (error) {
    loggingService.logError('A service raised where it should answer.', { error }, 'backend');
    return failure('UNFORESEEN');
  }
}
