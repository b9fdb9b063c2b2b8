import { serverClock } from '#core/backend/serverClock.ts';
import { cutText } from '#core/values/cutText.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** A poll that nobody has seen yet. */
export interface PollDraft {
  readonly question: string;
  readonly options: readonly string[];
  readonly allowMultiple: boolean;
  /** An ISO text. */
  readonly closesAt?: string | undefined;
}

const longestQuestion = 240;
const longestOption = 100;
const mostOptions = 10;

/** The draft as it will be stored, or why it can't be. Ask before the message that is to carry the poll is sent. */
export function checkPollDraft(draft: PollDraft, now = serverClock.now()): ServiceResult<PollDraft> {
  const question = cutText(draft.question.trim(), longestQuestion);
  const options = draft.options
    .map(option => cutText(option.trim(), longestOption))
    .filter(Boolean)
    .slice(0, mostOptions);
  const areDistinct = new Set(options.map(option => option.toLowerCase())).size === options.length;
  const closesLater = draft.closesAt === undefined || Date.parse(draft.closesAt) > now;
  return question && options.length >= 2 && areDistinct && closesLater
    ? { ok: true, data: { ...draft, question, options } }
    : failure('POLL_INVALID', 'A poll needs a question, two unique options, and a future close time.');
}
