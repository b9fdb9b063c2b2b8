import { useMemo } from 'react';
import type { PlacedAd } from '#business/ads/placedAd.ts';
import { usePlacedAd } from '#business/ads/usePlacedAd.ts';

/** So many posts come before the only ad. */
const postsBefore = 8;

export interface AdRow {
  readonly id: 'ad';
  readonly ad: PlacedAd;
  onGone(): void;
}

/** The list with an ad in it, if there is one for the reader and enough to read. */
export function useAdAmong<Item extends object>(items: readonly Item[]): readonly (Item | AdRow)[] {
  const { ad, remove: onGone } = usePlacedAd('feed', items.length >= postsBefore);
  return useMemo(
    () =>
      ad && items.length >= postsBefore
        ? [...items.slice(0, postsBefore), { id: 'ad', ad, onGone }, ...items.slice(postsBefore)]
        : items,
    [items, ad, onGone],
  );
}
