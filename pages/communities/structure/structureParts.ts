import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';
import type { ManagementSectionProps } from '../management/managementSection.ts';

/** Stand above the categories and channels, in communities of every kind. */
export const structureParts = slot<Piece<ManagementSectionProps>>('structureParts');
