import { type RefObject, useEffect, useMemo, useState } from 'react';
import { type PlacedAdProps, usePlacedAd } from '#business/ads/usePlacedAd.ts';
import { watchNearness } from '#ui/lists/useNearView.ts';

/** So many posts come before the only ad. */
const postsBefore = 8;

export interface AdRow extends PlacedAdProps {
  readonly id: 'ad';
}

export const loadAd = async () => (await import('#business/ads/SponsoredPost.tsx')).SponsoredPost;

/**
 * The list with an ad in it, if there is one for the reader and enough to read. It comes only while nobody sees the post
 * that it pushes down, and stays behind the one that it has come after. `end` follows the list.
 */
export function useAdAmong<Item extends { readonly id: string }>(
  items: readonly Item[],
  end: RefObject<Element | null>,
): readonly (Item | AdRow)[] {
  const { ad, remove: onGone } = usePlacedAd('feed', loadAd, items.length >= postsBefore);
  const [before, setBefore] = useState<string>();
  const last = items[postsBefore - 1]?.id;
  useEffect(() => {
    if (!ad || before || !last) return;
    const pushed = end.current?.previousElementSibling?.querySelector(`[aria-posinset="${postsBefore + 1}"]`);
    if (!pushed) return setBefore(last);
    return watchNearness(pushed, 0, isSeen => {
      if (!isSeen) setBefore(last);
    });
  }, [ad, before, last, end]);
  return useMemo(() => {
    if (!ad || !before || items.length < postsBefore) return items;
    const place = items.findIndex(({ id }) => id === before) + 1 || postsBefore;
    return [...items.slice(0, place), { id: 'ad', ad, onGone }, ...items.slice(place)];
  }, [items, ad, before, onGone]);
}
