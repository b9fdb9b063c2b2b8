import { body } from '#core/values/replyFields.ts';

/** In characters, as people count them. */
export const longestReason = 1_000;
const reason = body(longestReason);

/** What is kept of why an operator decides. Undefined while that is nothing, too much or can't be read. */
export function normalizeModerationReason(typed: string): string | undefined {
  try {
    return reason(typed.trim(), 'reason');
  } catch {
    return undefined;
  }
}
