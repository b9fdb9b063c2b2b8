import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';

/** Below the list of channels, above the signed-in person. */
export const channelListFoot = slot<Piece>('channelListFoot');
