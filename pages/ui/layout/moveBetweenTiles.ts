/*
 * Moves the focus among tiles by arrow key: sideways to the neighbour in document order, up or
 * down to the nearest tile of the adjoining row, found by measured positions. At the edges the
 * focus stays.
 */
import type { KeyboardEvent } from 'react';
import { arrowStop } from './oneTabStop.ts';

const steps: Readonly<Record<string, number>> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -1, ArrowDown: 1 };

/** The arrow keys go to the next face in their direction. Rows may hold different numbers of them. */
export function moveBetweenTiles(event: KeyboardEvent): void {
  const step = steps[event.key];
  const stops = Array.from(event.currentTarget.querySelectorAll<HTMLElement>(arrowStop));
  const from = stops.indexOf(event.target as HTMLElement);
  if (!step || from < 0 || event.altKey || event.ctrlKey || event.metaKey) return;
  event.preventDefault();
  // Reversed when going back, so that the nearest tile comes first either way.
  const onward = step > 0 ? stops.slice(from + 1) : stops.slice(0, from).reverse();
  const isSideways = event.key === 'ArrowLeft' || event.key === 'ArrowRight';
  (isSideways ? onward[0] : findInNextRow(stops[from]!, onward))?.focus();
}

function findInNextRow(tile: HTMLElement, onward: readonly HTMLElement[]): HTMLElement | undefined {
  const { left, top } = tile.getBoundingClientRect();
  const places = onward.map(stop => ({ stop, place: stop.getBoundingClientRect() }));
  // The first tile with another top begins the next row. In the last row there is none, so nothing
  // matches and undefined comes back.
  const rowTop = places.find(({ place }) => place.top !== top)?.place.top;
  const distance = ({ place }: (typeof places)[number]) => Math.abs(place.left - left);
  const row = places.filter(({ place }) => place.top === rowTop);
  return row.sort((one, other) => distance(one) - distance(other))[0]?.stop;
}
