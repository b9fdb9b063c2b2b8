import { useEffect, useRef } from 'react';
import { useKnownProfile } from '#people/media/useProfileMedia.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { feed } from '../items/feed.ts';

/** Nobody is told that an author has blocked them. But their face goes, and then their posts have to go as well. */
export function useLeavingAuthor(authorId: string): void {
  const { use } = useShell();
  const isHidden = useKnownProfile(authorId)?.avatar.isHidden;
  const wasHidden = useRef(isHidden);
  useEffect(() => {
    if (wasHidden.current === false && isHidden) void use(feed).refresh();
    wasHidden.current = isHidden;
  }, [use, isHidden]);
}
