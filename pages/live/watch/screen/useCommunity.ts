import { useEffect } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/**
 * The community that a stream comes from; undefined for streams from outside. What the person may do there is known some
 * time after the picture is there: a large community would hold it back.
 */
export function useCommunity(communityId: string, isPlaying: boolean): WorkspaceCommunity | undefined {
  const communities = useShell().use(communityStore);
  useEffect(() => {
    if (!isPlaying) return;
    let close: (() => void) | undefined;
    const idle = requestIdleCallback(() => {
      close = communities.openCommunity(communityId);
    });
    return () => {
      cancelIdleCallback(idle);
      close?.();
    };
  }, [communities, communityId, isPlaying]);
  return useStoreValue(communities, all => all.find(({ id }) => id === communityId));
}
