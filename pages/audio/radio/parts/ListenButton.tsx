import { communityStore } from '#communities/joined/communityStore.ts';
import { joinCommunityDialog } from '#communities/menus/menuServices.ts';
import { getCommunityAccess } from '#communities/rules/communityAccess.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { RadioSession } from '../../catalogue/audioRecords.ts';
import { PlayButton } from '../../player/PlayButton.tsx';
import { playStation } from '../../player/playAudio.ts';

/** Hears what is on the air, and falls silent again. Only members are heard and counted, so visitors join first. */
export function ListenButton({ broadcast }: { broadcast: RadioSession }) {
  const shell = useShell();
  const { id, title, communityId } = broadcast;
  async function play() {
    const { community } = shell.use(communityStore).selection.getSnapshot();
    const joining = shell.use(joinCommunityDialog);
    const isVisitor = community.id === communityId && getCommunityAccess(shell.userId, community).canJoin;
    if (isVisitor && joining) await shell.dialogs.open(joining, { communityId });
    else await playStation(shell, broadcast);
  }
  return <PlayButton audio={{ type: 'radio_session', id, title }} onPlay={play} />;
}
