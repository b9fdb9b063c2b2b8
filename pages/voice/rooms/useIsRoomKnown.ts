import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voicePresence } from './visibleVoiceRooms.ts';

/** Whether it is known who is in a voice channel. Until then nobody should read that it is empty. */
export const useIsRoomKnown = (channelId: string): boolean =>
  useShellValue(
    shell => shell.use(voicePresence),
    ({ occupancy, own }) => own?.channelId === channelId || occupancy.has(channelId),
  );
