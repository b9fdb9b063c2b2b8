import { type RefObject, useEffect } from 'react';
import { useNearView } from '#ui/lists/useNearView.ts';
import type { PlacedAd } from './placedAd.ts';
import { placedAdService } from './placedAdService.ts';

/** So far into the view an ad has to come before it counts as seen, in pixels. */
const depth = 100;

export function useImpression(card: RefObject<Element | null>, { deliveryId }: PlacedAd): void {
  const isSeen = useNearView(card, { margin: -depth, once: true });
  useEffect(() => {
    if (isSeen) void placedAdService.tell(deliveryId, 'IMPRESSION');
  }, [isSeen, deliveryId]);
}
