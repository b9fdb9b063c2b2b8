import type { IconName } from '#ui/icons/drawings.ts';
import type { RoomMode } from '../meetingRoom.ts';

export const roomIcons: Readonly<Record<RoomMode, IconName>> = { voice: 'voice', meeting: 'video', stage: 'users' };
