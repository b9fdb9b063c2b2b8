import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { tintOf } from '#ui/people/tint.ts';
import { CameraPicture } from '#voice/pictures/CameraPicture.tsx';
import { useReceivedCameras } from '#voice/pictures/useReceivedCameras.ts';
import { useQuestionElsewhere } from '../captions/useQuestionElsewhere.ts';
import type { MeetingParticipant } from '../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { useMeetingActiveSpeaker } from '../stage/useMeetingActiveSpeaker.ts';
import './ConnectedMeetingMiniCard.css';

/**
 * Whoever speaks in the meeting, in the sidebar, while the person looks at something else. It leads back. While a screen
 * is shared, the bar of the room shows that in its place.
 */
export function ConnectedMeetingMiniCard({ compact }: { compact: boolean }) {
  const { people, isScreenWatched } = useShellValue(
    shell => shell.use(meetingSession),
    ({ participants, screenShares }) => ({
      people: participants,
      isScreenWatched: screenShares.some(({ isLocal }) => !isLocal),
    }),
  );
  const speaker = useMeetingActiveSpeaker(people);
  useQuestionElsewhere();
  return speaker && !compact && !isScreenWatched ? <Speaker person={speaker} /> : null;
}

function Speaker({ person }: { person: MeetingParticipant }) {
  const { navigation } = useShell();
  const { t } = useTranslation('voice');
  const { identity, displayName, cameraEnabled, cameraStream, isLocal, avatarUrl } = person;
  const room = useShellValue(
    shell => shell.use(meetingSession),
    ({ context }) => context?.roomTitle ?? '',
  );
  useReceivedCameras([identity], { large: identity });
  return (
    <button
      type="button"
      className="meetings-peek"
      data-tint={tintOf(identity)}
      aria-label={t('connectedMeeting.returnTo', { room })}
      onClick={() => void navigation.open('meeting')}
    >
      {cameraEnabled && cameraStream ? (
        <CameraPicture stream={cameraStream} label={displayName} isMirrored={isLocal} />
      ) : (
        <MemberAvatar member={{ userId: identity, displayName, avatarUrl }} size={48} />
      )}
      <span>{displayName}</span>
    </button>
  );
}
