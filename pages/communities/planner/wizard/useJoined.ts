import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { communityStore } from '../../joined/communityStore.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';

/** The communities that the person may plan for. */
export function useJoined(): readonly WorkspaceCommunity[] {
  const communities = useStoreValue(useShell().use(communityStore));
  return communities.filter(({ currentUserMembershipUserId }) => currentUserMembershipUserId);
}
