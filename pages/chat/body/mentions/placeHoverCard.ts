export interface CardPosition {
  readonly top: number;
  readonly left: number;
  /** Its lower edge stands at `top`. */
  readonly above: boolean;
}

const widest = 360;
const margin = 8;
const leastRoom = 180;

/** Below its word, unless there is more room above. */
export function placeHoverCard(
  { top, bottom, left }: Pick<DOMRect, 'top' | 'bottom' | 'left'>,
  { innerWidth, innerHeight }: Pick<Window, 'innerWidth' | 'innerHeight'>,
): CardPosition {
  const below = innerHeight - bottom;
  const above = below < leastRoom && top > below;
  const width = Math.min(widest, innerWidth - 2 * margin);
  return { top: above ? top : bottom, left: Math.max(margin, Math.min(left, innerWidth - width - margin)), above };
}
