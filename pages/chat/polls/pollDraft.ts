import type { PlainResult } from '#core/values/plainResult.ts';

/** A poll that nobody has seen yet. */
export interface PollDraft {
  readonly question: string;
  readonly options: readonly string[];
  readonly allowMultiple: boolean;
  /** An ISO text. */
  readonly closesAt?: string | undefined;
}

/** The draft as it will be stored, or why it can't be. Ask before the message that is to carry the poll is sent. */
export declare function checkPollDraft(draft: PollDraft, now?: number): PlainResult<PollDraft>;
