import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';

/** Fills the window below its title bar until somebody is inside: the way in, waiting, and why it didn't work. */
export const meetingEntry = slot<Piece>('meetingEntry');

/** Beside the stage, as long as `meetingScreen` names a panel. */
export const meetingAside = slot<Piece>('meetingAside');
