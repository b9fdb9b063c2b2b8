import { useEffect, useMemo } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { filterVisibleMentions, type MentionItem } from './filterVisibleMentions.ts';
import { visibleMentionContexts } from './visibleMentionContexts.ts';

/** Of some entries of the home feed those that the person may see and wants to. */
export function useVisibleMentions<Item extends MentionItem>(items: readonly Item[]) {
  const { use, userId } = useShell();
  const store = use(visibleMentionContexts);
  const communityIds = [...new Set(items.map(item => item.communityId))].sort().join();
  useEffect(() => {
    if (communityIds) store.setScope(communityIds.split(','));
  }, [store, communityIds]);
  useEffect(() => store.rest, [store]);
  const { communities: contexts, answeredIds } = useStoreValue(store);
  const { mutedCommunityIds, mutedChannelIds } = useStoreValue(use(notificationPolicyStateService));
  const blocked = useStoreValue(use(blockedUserIds));
  const visible = useMemo(
    () =>
      filterVisibleMentions({
        userId,
        items,
        contexts,
        answeredIds,
        mutedCommunityIds,
        mutedChannelIds,
        blockedUserIds: blocked,
      }),
    [userId, items, contexts, answeredIds, mutedCommunityIds, mutedChannelIds, blocked],
  );
  /** With channels and rights, also of those that the person hasn't joined. */
  return { items: visible, communities: contexts };
}
