import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';

export interface OverviewPartProps {
  /** Whether the person may open the desk of this id; without that they see nothing of it here either. */
  mayOpen(desk: string): boolean;
  openDesk(desk: string): void;
  /** Rises when the person wants to see everything anew. */
  turn: number;
}

/** What the overview shows besides the work that waits. Its numbers come first, before that. */
export const overviewParts = slot<Piece<OverviewPartProps> & { readonly isNumbers?: true }>('overviewParts');
