import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { isEventOver } from '../../events/eventCountdownStatus.ts';
import { communityStore } from '../../joined/communityStore.ts';
import { getCommunityAccess, hasCommunityPermission } from '../../rules/communityPermissions.ts';

/** Whether the person looks after an event: it is theirs, or they look after its community. */
export function useOrganising(): (event: CommunityEvent) => boolean {
  const { use, userId } = useShell();
  const communities = useStoreValue(use(communityStore));
  return event => {
    if (isEventOver(event)) return false;
    const { createdBy, communityId } = event;
    const community = communities.find(({ id }) => id === communityId);
    const isKeeper = community && hasCommunityPermission(getCommunityAccess(userId, community), 'manageCommunity');
    const isOwn = createdBy === userId && (!communityId || community?.currentUserMembershipUserId !== undefined);
    return isOwn || isKeeper === true;
  };
}
