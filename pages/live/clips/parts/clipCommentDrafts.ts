import { kept } from '#shell/kernel/kept.ts';

interface CommentDraft {
  readonly text: string;
  /** The same for each attempt, so that it arrives once. */
  readonly key: string;
}

/** Comments that aren't sent yet, by their clip: the panel goes as soon as somebody looks at the next one. */
export const clipCommentDrafts = kept('clipCommentDrafts', () => new Map<string, CommentDraft>());
