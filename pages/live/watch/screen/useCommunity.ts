import { useEffect } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** The community that a stream comes from, kept up to date while this is shown. Undefined for streams from outside. */
export function useCommunity(communityId: string): WorkspaceCommunity | undefined {
  const communities = useShell().use(communityStore);
  useEffect(() => communities.openCommunity(communityId), [communities, communityId]);
  return useStoreValue(communities, all => all.find(({ id }) => id === communityId));
}
