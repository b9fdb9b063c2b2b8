import { communityStore } from '#communities/joined/communityStore.ts';
import { firstInvitation } from '#communities/members/firstInvitation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { ownRoom } from './ownRoom.ts';

const loadDialog = async () => (await import('./InviteDialog.tsx')).InviteDialog;

/** Lets the person choose whom to ask into the room that they are in. */
export function useInviting(): () => void {
  const shell = useShell();
  const { use, dialogs } = shell;
  return () => {
    const room = ownRoom(use(voiceSession).getSnapshot());
    if (!room) return;
    const community = use(communityStore).find(room.communityId);
    // Where nobody else is a member, there is nobody to ring.
    const inviteFirst = community && firstInvitation(shell, community);
    if (inviteFirst) inviteFirst();
    else dialogs.open(loadDialog, { room });
  };
}
