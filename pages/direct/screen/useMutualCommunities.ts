import { useEffect } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { listCommunityIds } from '#people/members/listCommunityIds.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** Where the person and somebody else are both at home. Without an id nobody is asked. */
export function useMutualCommunities(userId: string | undefined): Loaded<readonly WorkspaceCommunity[]> {
  const { use } = useShell();
  const loaded = useLoaded(userId, async () => {
    const theirs = await listCommunityIds(userId ?? '');
    if (!theirs.ok) return theirs;
    // The store also has those where the person only looks around.
    const known = theirs.data.flatMap(id => use(communityStore).find(id) ?? []);
    const mutual = known.filter(community => community.currentUserMembershipUserId);
    return { ok: true, data: mutual.sort((one, other) => one.name.localeCompare(other.name)) };
  });
  const { reload } = loaded;
  // Whoever is unblocked is asked for at once, and only told of when the backend has heard of it.
  useEffect(() => {
    addEventListener('zuvan:blocks-changed', reload);
    return () => removeEventListener('zuvan:blocks-changed', reload);
  }, [reload]);
  return loaded;
}
