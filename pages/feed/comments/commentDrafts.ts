import { createPersonalStorage } from '#core/storage/personalStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { kept } from '#shell/kernel/kept.ts';

export interface CommentDraft {
  readonly text: string;
  /** The same for each attempt, so that a comment whose answer was lost isn't stored twice. */
  readonly clientMessageId: string;
}

const storageKey = 'zuvan.commentDrafts.v1';

const isDraft = (value: unknown): value is CommentDraft =>
  isRecord(value) && typeof value.text === 'string' && typeof value.clientMessageId === 'string';

/** Comments that aren't sent yet, by what they are about. They outlive a look elsewhere and a restart. */
export const commentDrafts = kept('commentDrafts', ({ userId }) => {
  const own = createPersonalStorage(userId);
  const drafts = new Map(
    Object.entries(own.read(storageKey)).filter((entry): entry is [string, CommentDraft] => isDraft(entry[1])),
  );
  return {
    get: (subject: string): CommentDraft | undefined => drafts.get(subject),
    /** Another text is another comment, and a blank one is none. */
    write(subject: string, text: string): void {
      // Another window may have stored some of its own meanwhile.
      const { [subject]: _, ...others } = own.read(storageKey);
      const draft = text.trim() ? { text, clientMessageId: crypto.randomUUID() } : undefined;
      if (draft) drafts.set(subject, draft);
      else drafts.delete(subject);
      own.write(storageKey, draft ? { ...others, [subject]: draft } : others);
    },
  };
});
