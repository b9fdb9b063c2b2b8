import { useCallback } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { PlacedAd, Placement } from './placedAd.ts';

/** The ad for a place, once there is room for one: most people never need its code. */
export function usePlacedAd(placement: Placement, hasRoom: boolean) {
  const { update, ...loaded } = useLoaded<PlacedAd | null>(hasRoom ? placement : undefined, async () =>
    (await import('./placedAdService.ts')).placedAdService.read(placement),
  );
  const remove = useCallback(() => update(() => null), [update]);
  return { ad: loaded.state === 'there' ? loaded.data : null, remove };
}
