import { openCommunity } from '#communities/opening/openCommunity.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { VoiceRoomContext } from '../session/voiceSnapshot.ts';
import { roomScreens } from './roomScreens.ts';

/** The screen of the room in which the person is, if it has one of its own. */
export const findRoomScreen = (shell: Shell) => shell.features.entriesOf(roomScreens).find(one => one.isOpen(shell));

/** Shows the room in which the person is. */
export function returnToRoom(shell: Shell, { communityId, channelId }: VoiceRoomContext): void {
  const screen = findRoomScreen(shell);
  void (screen ? shell.navigation.open(screen.place) : openCommunity(shell, communityId, channelId));
}
