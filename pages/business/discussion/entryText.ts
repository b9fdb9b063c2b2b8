import { body } from '#core/values/replyFields.ts';

/** In characters, as people count them. */
export const longestEntry = 4_000;
const entryText = body(longestEntry);

/** What is published of what somebody has typed. Undefined while that is nothing, too much or can't be read. */
export function validateDiscussionText(typed: string): string | undefined {
  try {
    return entryText(typed.replaceAll('\r\n', '\n').trim(), 'entry');
  } catch {
    return undefined;
  }
}
