import { communityStore } from '#communities/joined/communityStore.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { listProfileCommunities } from '#people/members/listProfileCommunities.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** Where the person and somebody else are both at home. Without an id nobody is asked. */
export function useMutualCommunities(userId: string | undefined): Loaded<readonly WorkspaceCommunity[]> {
  const { use } = useShell();
  return useLoaded(userId, async () => {
    const theirs = await listProfileCommunities(userId ?? '');
    return { ok: true, data: theirs.flatMap(({ id }) => use(communityStore).find(id) ?? []) } as const;
  });
}
