import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';

export interface RoomMarkProps {
  readonly channelId: string;
  /** There is room for an icon only. */
  readonly compact?: boolean;
}

/** What everybody in a room has to know about it, wherever they look. */
export const roomMarks = slot<Piece<RoomMarkProps>>('roomMarks');
