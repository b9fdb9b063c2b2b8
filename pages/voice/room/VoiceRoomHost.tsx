import { communityStore } from '#communities/joined/communityStore.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { channelDoor } from './channelDoor.ts';
import { VoiceRoomView } from './VoiceRoomView.tsx';

/** The voice channel that the person has chosen. */
export function VoiceRoomHost() {
  const door = useShell().use(channelDoor);
  const { community, channel } = useShellValue(shell => shell.use(communityStore).selection);
  const room = <VoiceRoomView key={channel.id} community={community} channel={channel} />;
  return door ? <Lazy load={door} props={{ community, channel, children: room }} /> : room;
}
