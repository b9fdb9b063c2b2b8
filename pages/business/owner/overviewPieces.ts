import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';
import type { OwnerSectionProps } from './ownerSections.ts';
import type { TeamRole } from './teamRoles.ts';

interface ForRoles {
  /** Who sees it. Without it the whole team does. */
  readonly roles?: readonly TeamRole[];
}

/** What else the overview of a business tells, below its numbers. */
export const overviewPieces = slot<Piece<Pick<OwnerSectionProps, 'business'>> & ForRoles>('businessOverviewPieces');
