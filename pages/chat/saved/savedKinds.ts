import type { UiLanguageCode } from '#contract/languages.ts';
import { slot } from '#shell/kernel/slot.ts';
import type { PlainView } from '#shell/navigation/places.ts';

interface SavedKind {
  /** Where they are found again. */
  readonly view: PlainView;
  label(locale: UiLanguageCode): string;
}

/** What people can save, each kind with a view of its own under "Bookmarks". */
export const savedKinds = slot<SavedKind>('savedKinds');
