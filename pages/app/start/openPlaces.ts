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
  const wayBack = 'returnTo' in place ? place.returnTo : undefined;
  const below = open.slice(0, open.findIndex(one => one.place === wayBack) + 1);
  // Another place of the same height may keep the frame. Whoever leaves places that lie over others begins anew.
  const replaced = open.length === below.length + 1 ? open.at(-1) : undefined;
  return [...below, { place, key: replaced?.key ?? Math.max(...open.map(({ key }) => key)) + 1 }];
}
