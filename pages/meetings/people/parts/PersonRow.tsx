import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useVerified } from '#people/media/useVerified.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import type { MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import { useMeetingParticipantActions } from '../../person/useMeetingParticipantActions.tsx';
import { meetingScreen } from '../../screen/meetingScreen.ts';
import { meetingSession } from '../../session/meetingSession.ts';

/** Who somebody is in the meeting and whether they are there. One press brings them to the front, the next takes them back. */
export function PersonRow({ person }: { person: MeetingParticipant }) {
  const { t } = useTranslation('meetings');
  const { t: tVoice } = useTranslation('voice');
  const { use } = useShell();
  const { openMenu, popover } = useMeetingParticipantActions(person);
  const { id, identity, displayName, userId, avatarUrl, role, presence, isLocal, isSpeaking, microphoneEnabled } =
    person;
  const verified = useVerified(userId ?? undefined);
  const hand = useShellValue(
    shell => shell.use(meetingSession),
    ({ hands }) => hands.find(({ participantId, handRaised }) => handRaised && participantId === id),
  );
  const isFocused = useShellValue(
    shell => shell.use(meetingScreen),
    ({ focusedIdentity }) => focusedIdentity === identity,
  );
  const isHeard = isSpeaking && microphoneEnabled;
  const name = isLocal ? t('stage.you', { name: displayName }) : displayName;
  const standing = `${t(`role.${role}`)} - ${t(`presence.${presence}`)}`;
  const raised = hand && (hand.acknowledgedByUserId ? t('hands.seen') : tVoice('room.handRaised'));
  return (
    <li className="ui-voiced meetings-person">
      <ListRow
        start={
          <MemberAvatar
            userId={userId ?? identity}
            displayName={displayName}
            avatarUrl={avatarUrl}
            size={28}
            imageAlt=""
          />
        }
        title={name}
        mark={
          <>
            {verified && <VerifiedBadge {...verified} size="xs" />}
            {raised && <Icon name="raisedHand" size={15} filled title={raised} />}
          </>
        }
        detail={standing}
        end={
          <Icon
            name={isHeard ? 'voice' : microphoneEnabled ? 'microphone' : 'micOff'}
            size={17}
            filled={isHeard}
            title={
              isHeard ? tVoice('room.speaking') : t(microphoneEnabled ? 'stage.microphoneOn' : 'stage.microphoneMuted')
            }
          />
        }
        aria-label={t(isFocused ? 'person.removeFocus' : 'people.focus', { name })}
        aria-pressed={isFocused}
        // The label takes the place of all that stands in the row. Who speaks is heard anyway.
        aria-description={[verified?.label, standing, raised, !microphoneEnabled && tVoice('room.muted')]
          .filter(Boolean)
          .join(', ')}
        onClick={() => use(meetingScreen).focus(isFocused ? null : identity)}
        onContextMenu={openMenu}
      />
      <Quiet>
        <IconButton
          icon="dotsThree"
          size="s"
          label={tVoice('room.options', { name })}
          aria-haspopup="menu"
          onClick={openMenu}
        />
      </Quiet>
      {popover}
    </li>
  );
}
