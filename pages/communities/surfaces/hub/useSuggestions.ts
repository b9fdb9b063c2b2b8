import { useCallback, useEffect, useState } from 'react';
import { communityDiscoveryService } from '../../discovery/communityDiscoveryService.ts';
import type { DiscoveryCommunity } from '../../discovery/discoveryCommunity.ts';

/** Public communities, for this person alone: an answer that was meant for somebody else shows nothing. */
export function useSuggestions(userId: string) {
  const [answer, setAnswer] = useState<{ userId: string; listed: readonly DiscoveryCommunity[] | null }>();
  const load = useCallback(async () => {
    const reply = await communityDiscoveryService.listPublicCommunities(userId);
    setAnswer({ userId, listed: reply.ok ? reply.data : null });
  }, [userId]);
  useEffect(() => void load(), [load]);
  const own = answer?.userId === userId ? answer : undefined;
  return { listed: own?.listed ?? undefined, hasFailed: own?.listed === null, retry: () => void load() };
}
