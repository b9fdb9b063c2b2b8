import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';
import type { ManagementSectionProps } from '../management/managementSection.ts';

/** Stand below what a community plans. */
export const eventParts = slot<Piece<ManagementSectionProps>>('eventParts');
