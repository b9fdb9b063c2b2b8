import { communityStore } from '#communities/joined/communityStore.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { VoiceRoom } from './VoiceRoom.tsx';

/** The voice channel that the person has chosen. */
export function VoiceRoomHost() {
  const { community, channel } = useShellValue(
    shell => shell.use(communityStore).selection,
    selection => selection,
  );
  return <VoiceRoom key={channel.id} community={community} channel={channel} />;
}
