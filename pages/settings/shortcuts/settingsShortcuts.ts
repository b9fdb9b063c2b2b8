import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';

/** Places of other areas that people look for in the settings, each drawn as a `Shortcut`. */
export const settingsShortcuts = slot<Piece>('settingsShortcuts');
