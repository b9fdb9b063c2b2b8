import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { kept } from '#shell/kernel/kept.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** How far an operator is with one revision. */
export interface ReviewDraft {
  /** In a few words, for other operators. */
  readonly reason: string;
  /** For the business. */
  readonly explanation: string;
  /** For other operators. */
  readonly note: string;
  /** The pictures that the operator has looked at, each in the state in which it was. */
  readonly seen: readonly string[];
}

const empty: ReviewDraft = { reason: '', explanation: '', note: '', seen: [] };

const reviewDrafts = kept('productReviewDrafts', () =>
  createStore<Readonly<Record<string, ReviewDraft | undefined>>>({}),
);

/** It is still there after a look at something else. */
export function useReviewDraft(revisionId: string) {
  const drafts = useShell().use(reviewDrafts);
  return {
    draft: useStoreValue(drafts, all => all[revisionId]) ?? empty,
    change: (changes: Partial<ReviewDraft>) =>
      drafts.update(all => ({ ...all, [revisionId]: { ...empty, ...all[revisionId], ...changes } })),
    clear: () => drafts.update(all => ({ ...all, [revisionId]: undefined })),
  };
}
