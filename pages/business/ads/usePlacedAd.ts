import { useCallback } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Load } from '#shell/kernel/feature.ts';
import { preload } from '#shell/kernel/Lazy.tsx';
import type { PlacedAd, Placement } from './placedAd.ts';

export interface PlacedAdProps {
  ad: PlacedAd;
  /** The person doesn't want to see it any more. */
  onGone(): void;
}

/** An ad that grew only later would move what stands below it, so its card comes first. */
async function read(placement: Placement, card: Load<PlacedAdProps>): Promise<ServiceResult<PlacedAd | null>> {
  try {
    const { placedAdService } = await import('./placedAdService.ts');
    const answer = await placedAdService.read(placement);
    if (answer.ok && answer.data) await preload(card);
    return answer;
  } catch {
    return failure('AD_UNAVAILABLE', 'The code of an ad could not be loaded.');
  }
}

/** The ad for a place, once there is room for one: most people never need its code. */
export function usePlacedAd(placement: Placement, card: Load<PlacedAdProps>, hasRoom: boolean) {
  const { update, ...loaded } = useLoaded(hasRoom ? placement : undefined, () => read(placement, card));
  const remove = useCallback(() => update(() => null), [update]);
  return { ad: loaded.state === 'there' ? loaded.data : null, remove };
}
