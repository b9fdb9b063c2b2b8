import type { MouseEvent } from 'react';

/** Where something opens that a click asked for: at the pointer, or below the button that was pressed with a key. */
export function eventPoint({ clientX: x, clientY: y, currentTarget }: MouseEvent): { x: number; y: number } {
  if (x || y) return { x, y };
  const { left, bottom } = currentTarget.getBoundingClientRect();
  return { x: left, y: bottom };
}
