import type { Place } from '#shell/navigation/places.ts';

/** A place that is open. Those before it lie below: its way back leads there. */
export interface OpenPlace {
  readonly place: Place;
  /** The same for as long as what it shows may stay. */
  readonly key: number;
}

/** What is open once somebody has gone to `place`: over where they were if it leads back there. */
export function openNext(open: readonly OpenPlace[], place: Place): readonly OpenPlace[] {
  const left = open.findIndex(one => one.place === place);
  if (left >= 0) return open.slice(0, left + 1);
  const below = 'returnTo' in place && place.returnTo ? upTo(open, place.returnTo) : [];
  // Another place of the same height may keep the frame. Whoever leaves places that lie over others begins anew.
  const replaced = open.length === below.length + 1 ? open.at(-1) : undefined;
  return [...below, { place, key: replaced?.key ?? Math.max(...open.map(({ key }) => key)) + 1 }];
}

function upTo(open: readonly OpenPlace[], place: Place): readonly OpenPlace[] {
  const at = open.findIndex(one => one.place === place);
  if (at >= 0) return open.slice(0, at + 1);
  // Some say more exactly where the way back leads, right before they set out: that was never drawn.
  const top = open.at(-1)!;
  return top.place.view === place.view ? open.with(-1, { ...top, place }) : [];
}
