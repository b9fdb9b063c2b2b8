import type { MouseEvent } from 'react';

/** Where something opens that a click asked for: at the pointer, or below the button that was pressed with a key. */
export function eventPoint({ clientX: x, clientY: y, currentTarget }: MouseEvent): { x: number; y: number } {
  if (x || y) return { x, y };
  const { left, bottom } = currentTarget.getBoundingClientRect();
  return { x: left, y: bottom };
}

const widestCard = 360;

/** For a card about what was pressed: at the right edge of that, or at its left one where the window ends soon after. */
export function pointBeside({ currentTarget }: Pick<MouseEvent, 'currentTarget'>): { x: number; y: number } {
  const { left, right, top } = currentTarget.getBoundingClientRect();
  return { x: right + widestCard > innerWidth ? left : right, y: top };
}
