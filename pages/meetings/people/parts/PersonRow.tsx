import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useVerified } from '#people/media/useVerified.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import type { MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import { useMeetingParticipantActions } from '../../person/useMeetingParticipantActions.tsx';

/** One line for each person: their role only where the heading doesn't say it. */
export function PersonRow({ person }: { person: MeetingParticipant }) {
  const { t } = useTranslation('meetings');
  const { t: tVoice } = useTranslation('voice');
  const { openMenu, popover } = useMeetingParticipantActions(person);
  const { identity, displayName, userId, avatarUrl, role, isLocal, isSpeaking, microphoneEnabled } = person;
  const verified = useVerified(userId ?? undefined);
  const isHeard = isSpeaking && microphoneEnabled;
  const name = isLocal ? t('stage.you', { name: displayName }) : displayName;
  const roleMark = ['host', 'cohost', 'guest'].includes(role) && t(`role.${role}`);
  return (
    <li>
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
            {roleMark && <small>{roleMark}</small>}
          </>
        }
        end={
          (isHeard || !microphoneEnabled) && (
            <Icon
              name={isHeard ? 'voice' : 'micOff'}
              size={17}
              filled={isHeard}
              title={tVoice(isHeard ? 'room.speaking' : 'room.muted')}
            />
          )
        }
        quiet={<Icon name="dotsThree" size={17} />}
        aria-label={tVoice('room.options', { name })}
        // The label takes the place of all that stands in the row. Who speaks is heard anyway.
        aria-description={
          [verified?.label, roleMark, !microphoneEnabled && tVoice('room.muted')].filter(Boolean).join(', ') ||
          undefined
        }
        aria-haspopup="menu"
        onClick={openMenu}
        onContextMenu={openMenu}
      />
      {popover}
    </li>
  );
}
