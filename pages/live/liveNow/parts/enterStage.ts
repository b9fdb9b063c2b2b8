import { openCommunity } from '#communities/opening/openCommunity.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { hasRoom } from '#voice/rooms/isInRoom.ts';
import { roomControls } from '#voice/rooms/roomControls.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import type { Stage } from './listStages.ts';

/** Leads somebody into the room where they go live. */
export function enterStage(shell: Shell, { community, channel }: Stage): void {
  // Whoever talks elsewhere reads at the door that they would leave that.
  if (!hasRoom(shell.use(voiceSession).getSnapshot())) void shell.use(roomControls).join(community, channel);
  void openCommunity(shell, community.id, channel.id);
}
