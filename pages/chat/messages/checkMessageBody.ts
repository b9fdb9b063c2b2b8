import { failure } from '#core/values/serviceResult.ts';

const longestMessage = 4_000;

/** Why a text can't be a message. White space around it counts, though it isn't stored. */
export function checkMessageBody(body: string) {
  if (!body.trim()) return failure('VALIDATION_ERROR', 'Message body is required.');
  if (body.length <= longestMessage) return undefined;
  return failure('VALIDATION_ERROR', `Message must be ${longestMessage} characters or fewer.`);
}
