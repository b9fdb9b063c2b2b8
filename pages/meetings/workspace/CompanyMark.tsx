import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import type { RoomMarkProps } from '#voice/rooms/roomMarks.ts';
import { meetingSession } from '../session/meetingSession.ts';

/** How many are in the meeting that somebody has put aside. Nothing for a voice room, whose people are seen. */
export function CompanyMark({ channelId }: RoomMarkProps) {
  const { t } = useTranslation('meetings');
  const count = useShellValue(
    shell => shell.use(meetingSession),
    ({ insideSince, context, participants }) =>
      insideSince !== null && context?.channelId === channelId ? participants.length : 0,
  );
  return count > 0 && <Tag>{t('history.people', { count })}</Tag>;
}
