import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';

/** What people should know before they show a screen, besides that the room sees it. */
export const sharingNotes = slot<Piece>('sharingNotes');
