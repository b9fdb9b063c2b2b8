import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';

/** What goes on in public communities right now, above those that people can join. */
export const discoveryNews = slot<Piece>('discoveryNews');

/** What else there is to look at, below them. */
export const discoveryShelves = slot<Piece>('discoveryShelves');
