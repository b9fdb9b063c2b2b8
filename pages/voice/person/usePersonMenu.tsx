import { type MouseEvent, type ReactNode, useState } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { listMemberMenu, listPersonMenu } from '#communities/menus/memberMenu.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { toStranger } from '#people/records/toStranger.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { Shell } from '#shell/kernel/shell.ts';
import { eventPoint, pointBeside } from '#shell/notices/eventPoint.ts';
import { voiceSession } from '../session/voiceSession.ts';
import type { VoiceParticipant } from '../session/voiceSnapshot.ts';
import { VolumePopover } from './VolumePopover.tsx';

type Person = Pick<VoiceParticipant, 'identity' | 'name'> & Partial<Pick<VoiceParticipant, 'isLocal'>>;

/** What somebody in a room offers to whoever presses them. `popover` belongs beside what was pressed. */
export function usePersonMenu(person: Person): {
  openCard(event: MouseEvent): void;
  openMenu(event: MouseEvent): void;
  popover: ReactNode;
} {
  const shell = useShell();
  const { t } = useTranslation('voice');
  const [volumeAt, setVolumeAt] = useState<{ x: number; y: number } | null>(null);
  const { identity, name, isLocal = identity === shell.userId } = person;
  return {
    openCard: event => shell.overlays.openProfile(resolveVoiceParticipantMember(shell, person), pointBeside(event)),
    openMenu(event) {
      event.preventDefault();
      const point = eventPoint(event);
      const member = resolveVoiceParticipantMember(shell, person);
      // A call between friends belongs to no community.
      const isCall = shell.navigation.getSnapshot().view === 'directMessages';
      const { screenShares } = shell.use(voiceSession).getSnapshot();
      const isSharing = screenShares.some(share => share.participantIdentity === identity);
      const participant = { id: identity, isLocal, isSharing };
      const items = isCall ? listPersonMenu(shell, member) : listMemberMenu(shell, member, participant);
      async function showVolume() {
        // Whoever only looks in at the door may have been in no room yet.
        await shell.use(voiceSession).open();
        setVolumeAt(point);
      }
      const volume = { icon: 'voice', label: t('room.volume', { name }), onSelect: showVolume } as const;
      shell.overlays.openContextMenu(point, name, isLocal ? items : [volume, 'line', ...items]);
    },
    popover: <VolumePopover person={person} anchor={volumeAt} onClose={() => setVolumeAt(null)} />,
  };
}

/** By the id alone: two people may bear the same name, and one of them may be sent away. */
function resolveVoiceParticipantMember({ use }: Shell, { identity, name }: Person): WorkspaceMember {
  const { community } = use(communityStore).selection.getSnapshot();
  const member = community.members.find(({ userId }) => userId === identity);
  return member ?? toStranger(identity, { displayName: name, username: name });
}
