import { useEffect, useState } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { unsavedWork } from '../../unsaved/unsavedWork.ts';
import type { Discussion, DiscussionPart } from '../businessProductDiscussionService.ts';
import type { DiscussionEntry } from '../entry.ts';
import { isOutOfReach, isWrittenAt } from './entryDrafts.ts';

/**
 * What was read last, and in their places those that have gone since while the person writes below them or changes them:
 * no words vanish under somebody's hands. What they had begun for entries that went while nobody looked is forgotten.
 */
export function useHeldEntries(
  discussion: Discussion | undefined,
  productId: string,
  part: DiscussionPart,
): readonly DiscussionEntry[] {
  const drafts = useShell().use(unsavedWork);
  const read = discussion?.entries;
  const [held, setHeld] = useState({ read, shown: read ?? [] });
  const isWhole = discussion?.hasMore === false;
  useEffect(() => {
    if (isWhole) drafts.forgetAll(key => isOutOfReach(key, productId, part, held.shown));
  }, [drafts, isWhole, productId, part, held]);
  if (!read || read === held.read) return held.shown;
  const shown = [...read];
  for (const [place, entry] of held.shown.entries()) {
    if (!read.some(({ id }) => id === entry.id) && isWrittenAt(drafts, entry)) shown.splice(place, 0, entry);
  }
  setHeld({ read, shown });
  return shown;
}
