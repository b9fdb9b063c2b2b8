import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';
import type { OwnerSectionProps } from './ownerSections.ts';

/** What else tells how people find a business, below its numbers. */
export const reportPieces = slot<Piece<Pick<OwnerSectionProps, 'business' | 'itemId'>>>('businessReportPieces');
