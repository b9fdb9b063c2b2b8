import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import type { RoomMarkProps } from '#voice/rooms/roomMarks.ts';
import { meetingSession } from '../session/meetingSession.ts';

/**
 * How many are in the meeting that somebody has put aside, and for its hosts, how many ask to speak. Nothing for a voice
 * room, whose people are seen.
 */
export function CompanyMark({ channelId, compact }: RoomMarkProps) {
  const { t, locale } = useTranslation('meetings');
  const { count, asking } = useShellValue(
    shell => shell.use(meetingSession),
    ({ insideSince, context, participants, hands, capabilities }) => ({
      count: insideSince !== null && context?.channelId === channelId ? participants.length : 0,
      asking: capabilities.canManageParticipants
        ? hands.filter(({ stageRequestStatus }) => stageRequestStatus === 'requested').length
        : 0,
    }),
  );
  return (
    count > 0 &&
    !compact && (
      <>
        <Tag>{t('history.people', { count })}</Tag>
        {asking > 0 && <Tag tone="ember">{joinLabel(t('hands.title'), asking, locale)}</Tag>}
      </>
    )
  );
}
