import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { VoicePerson } from '#shell/navigation/badgeFacts.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { InviteButton } from '../inviting/InviteButton.tsx';
import { usePersonMenu } from '../person/usePersonMenu.tsx';
import { useRoomState } from '../rooms/useRoomState.ts';
import { voiceRoomSignals } from '../signals/voiceRoomSignals.ts';

/** Who is in the room, seen from inside or from the door. */
export function VoiceParticipantList({ people, channelId }: { people: readonly VoicePerson[]; channelId: string }) {
  const { t } = useTranslation('voice');
  if (!people.length) {
    return (
      <p className="voice-aside-nobody">
        {t('room.nobody')}. {t('room.nobodyHint')}
      </p>
    );
  }
  return (
    <>
      <ul className="voice-aside-people" aria-label={t('room.people')}>
        {people.map(person => (
          <li key={person.identity}>
            <PersonRow person={person} />
          </li>
        ))}
      </ul>
      <InviteButton channelId={channelId} />
    </>
  );
}

function PersonRow({ person }: { person: VoicePerson }) {
  const { identity, name, isSpeaking = false, isMicrophoneEnabled = true } = person;
  const { t } = useTranslation('voice');
  const { openCard, openMenu, popover } = usePersonMenu(person);
  const hasHand = useShellValue(
    shell => shell.use(voiceRoomSignals),
    ({ hands }) => hands.includes(identity),
  );
  const { isReturning } = useRoomState();
  const isHeard = isSpeaking && isMicrophoneEnabled;
  const state = isHeard ? 'room.speaking' : isMicrophoneEnabled ? 'room.connected' : 'room.muted';
  // Without a connection nobody knows how the others are.
  const known = isReturning ? undefined : t(state);
  return (
    <>
      <ListRow
        start={<MemberAvatar userId={identity} displayName={name} size={34} imageAlt="" speaking={isHeard} />}
        title={name}
        detail={hasHand ? t('room.handRaised') : known}
        end={
          hasHand ? (
            <Icon name="raisedHand" size={17} filled />
          ) : (
            (isHeard || !isMicrophoneEnabled) && <Icon name={isHeard ? 'voice' : 'micOff'} size={17} filled={isHeard} />
          )
        }
        onClick={openCard}
        onContextMenu={openMenu}
      />
      {popover}
    </>
  );
}
