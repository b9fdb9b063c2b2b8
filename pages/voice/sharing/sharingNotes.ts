import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';

export interface SharingNoteProps {
  readonly isRecorded: boolean;
  onRecordedChange(isRecorded: boolean): void;
}

/** What people should know and decide before they show a screen, besides that the room sees it. */
export const sharingNotes = slot<Piece<SharingNoteProps>>('sharingNotes');
