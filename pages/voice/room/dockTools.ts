import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';

/** Buttons of a voice room's dock that other areas bring, after those for what one sends. */
export const dockTools = slot<Piece>('voiceDockTools');
