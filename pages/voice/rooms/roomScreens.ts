import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { slot } from '#shell/kernel/slot.ts';
import type { Destination } from '#shell/navigation/places.ts';

interface RoomScreen {
  readonly place: Destination;
  /** Whether the person's room is one of these. */
  isOpen(shell: Shell): boolean;
  /** Where one screen at a time has its place: `start` shows it once the person holds that. */
  share(shell: Shell, start: () => Promise<ServiceResult>): Promise<ServiceResult>;
}

/** Rooms that are more than a voice channel have a screen of their own, to which people go back. */
export const roomScreens = slot<RoomScreen>('roomScreens');
