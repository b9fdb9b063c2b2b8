import { useMemo } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { OtherEntry } from './feedEntry.ts';

/** Of what other areas tell, what the person wants to see. Those areas know what they may. */
export function useVisibleOthers(entries: readonly OtherEntry[]): readonly OtherEntry[] {
  const { use } = useShell();
  const { mutedCommunityIds } = useStoreValue(use(notificationPolicyStateService));
  const blocked = useStoreValue(use(blockedUserIds));
  return useMemo(
    () =>
      entries.filter(
        ({ authorId, communityId }) => !blocked.includes(authorId) && !mutedCommunityIds.includes(communityId),
      ),
    [entries, blocked, mutedCommunityIds],
  );
}
