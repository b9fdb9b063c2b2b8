import { openCommunity } from '#communities/opening/openCommunity.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { hasRoom, isInRoom } from '#voice/rooms/isInRoom.ts';
import { roomControls } from '#voice/rooms/roomControls.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import type { Stage } from './listStages.ts';

/** Leads somebody into the room where they go live, and asks them there what they want to show. */
export async function enterStage(shell: Shell, { community, channel }: Stage): Promise<void> {
  const voice = shell.use(voiceSession);
  const { join, toggleSharing } = shell.use(roomControls);
  // Whoever talks elsewhere reads at the door that they would leave that.
  const joined = hasRoom(voice.getSnapshot()) ? undefined : join(community, channel);
  void openCommunity(shell, community.id, channel.id);
  await joined;
  const now = voice.getSnapshot();
  if (!shell.hasEnded && isInRoom(now, channel.id) && now.canShareScreen && !now.screenSharing) toggleSharing();
}
