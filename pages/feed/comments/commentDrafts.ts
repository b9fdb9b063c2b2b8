import { kept } from '#shell/kernel/kept.ts';

interface CommentDraft {
  readonly text: string;
  readonly clientMessageId: string;
}

/** Comments that aren't sent yet, by their post: cards come and go while people scroll. */
export const commentDrafts = kept('commentDrafts', () => new Map<string, CommentDraft>());
