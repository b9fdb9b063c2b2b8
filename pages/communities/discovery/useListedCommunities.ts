import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { useAppConnectivity } from '#core/network/useAppConnectivity.ts';
import { communityDiscoveryService } from '../listing/communityDiscoveryService.ts';
import type { DiscoveryCategory, DiscoveryCommunity } from '../listing/discoveryCommunity.ts';

export interface DiscoveryWish {
  readonly query: string;
  readonly category: DiscoveryCategory | undefined;
}

const pauseInTyping = 250;

/** Public communities, for this person and these words alone: an answer that was meant for others shows nothing. */
export function useListedCommunities(userId: string, wish?: DiscoveryWish) {
  const { query, category } = wish ?? {};
  const isSearch = wish !== undefined;
  const about = JSON.stringify([userId, query, category]);
  const [attempt, setAttempt] = useState(0);
  const [answer, setAnswer] = useState<{ about: string; listed: readonly DiscoveryCommunity[] | null }>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt reads anew
  useEffect(() => {
    let isCurrent = true;
    const filter = isSearch ? { query: query ?? '', category: category ?? null } : undefined;
    const timer = setTimeout(
      async () => {
        const reply = await communityDiscoveryService.listPublicCommunities(userId, filter);
        if (isCurrent) setAnswer({ about, listed: reply.ok ? reply.data : null });
      },
      isSearch ? pauseInTyping : 0,
    );
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [about, attempt]);
  const own = answer?.about === about ? answer : undefined;
  const retry = useCallback(() => {
    setAnswer(undefined);
    setAttempt(count => count + 1);
  }, []);
  const hasFailed = own?.listed === null;
  const isReachable = useAppConnectivity() === 'online';
  const catchUp = useEffectEvent(() => hasFailed && retry());
  useEffect(() => {
    if (isReachable) catchUp();
  }, [isReachable]);
  return { listed: own?.listed ?? undefined, hasFailed, retry };
}
