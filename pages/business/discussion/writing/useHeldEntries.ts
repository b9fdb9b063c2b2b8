import { useState } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { unsavedWork } from '../../unsaved/unsavedWork.ts';
import type { DiscussionEntry } from '../entry.ts';
import { isWrittenAt } from './entryDrafts.ts';

/**
 * What was read last, and in their places those that have gone since while the person writes below them or changes them:
 * no words vanish under somebody's hands.
 */
export function useHeldEntries(read: readonly DiscussionEntry[] | undefined): readonly DiscussionEntry[] {
  const drafts = useShell().use(unsavedWork);
  const [held, setHeld] = useState({ read, shown: read ?? [] });
  if (!read || read === held.read) return held.shown;
  const shown = [...read];
  for (const [place, entry] of held.shown.entries()) {
    if (!read.some(({ id }) => id === entry.id) && isWrittenAt(drafts, entry)) shown.splice(place, 0, entry);
  }
  setHeld({ read, shown });
  return shown;
}
