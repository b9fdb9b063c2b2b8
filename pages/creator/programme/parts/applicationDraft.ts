import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';

export interface ApplicationDraft {
  readonly type: 'creator' | 'publisher';
  readonly name: string;
  readonly bio: string;
  readonly company: string;
}

/** What somebody has written so far, also while they look something up elsewhere. */
export const applicationDraft = kept('publisherApplicationDraft', () => createStore<Partial<ApplicationDraft>>({}));
