import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

interface ApplicationDraft {
  readonly type: 'creator' | 'publisher';
  /** Until the person writes another one, it's the name that everybody knows. */
  readonly name?: string;
  readonly bio: string;
  readonly company: string;
}

export const emptyDraft: ApplicationDraft = { type: 'creator', bio: '', company: '' };

/** What somebody has written so far, also while they look something up elsewhere. */
export const applicationDraft = kept('publisherApplicationDraft', () => createStore(emptyDraft));
