import { useState } from 'react';
import { followIntoCommunity } from '#communities/opening/followIntoCommunity.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { openMeetingChat } from '../../chat/openMeetingChat.ts';
import { meetingSession } from '../../session/meetingSession.ts';
import type { MeetingHistoryItem } from '../meetingHistory.ts';
import { AttendanceList } from './AttendanceList.tsx';
import { writeLength } from './writeLength.ts';

interface HistoryRowProps {
  item: MeetingHistoryItem;
  /** Whose presence there the person may read. */
  attendance: 'all' | 'own' | undefined;
  /** Among others of the same room meetings are told apart by their day. */
  isNamedByDay: boolean;
}

export function HistoryRow({ item, attendance, isNamedByDay }: HistoryRowProps) {
  const { t, locale } = useTranslation('meetings');
  const { t: tEvents } = useTranslation('events');
  const shell = useShell();
  const [isOpen, setOpen] = useState(false);
  const { communityId, channelId, roomId, sessionId, title, hostName } = item;
  const { status, startsAt, durationSeconds, attendanceCount } = item;
  const isOver = status === 'ended' || status === 'failed';
  // Whoever is in the room already gets nowhere by the way to its next meeting.
  const isThere = useShellValue(
    ({ use }) => use(meetingSession),
    ({ insideSince, context }) => insideSince !== null && context?.roomId === roomId,
  );

  const day = startsAt ? dateTimeService.formatCompactDateTime(startsAt, { locale }) : '';
  const name = isNamedByDay ? day : title;
  const facts = [
    hostName,
    !isNamedByDay && day,
    durationSeconds !== null && writeLength(durationSeconds, locale),
    attendanceCount > 0 && t('history.people', { count: attendanceCount }),
    item.captionsUsed && t('history.captions'),
  ];
  const verified = item.isVerified && <Icon name="checkDouble" size={14} title={t('history.verified')} />;
  const marks = {
    upcoming: <Tag tone="accent">{t('history.upcoming')}</Tag>,
    live: <Tag tone="live">{tEvents('status.live')}</Tag>,
    ended: verified,
    failed: (
      <>
        <Tag>{t('history.failed')}</Tag>
        {verified}
      </>
    ),
  };
  const place = { communityId, roomId, ...(channelId && { channelId }) };
  return (
    <li aria-label={name}>
      <ListRow
        start={<Icon name={isOver ? 'clock' : status === 'live' ? 'video' : 'calendar'} size={18} />}
        title={name}
        mark={marks[status]}
        detail={facts.filter(Boolean).join(' · ')}
      />
      <footer>
        {!isOver && !(isThere && status === 'upcoming') && (
          <Button kind="soft" size="s" onClick={() => void followIntoCommunity(shell, { type: 'meeting', ...place })}>
            {t(status === 'live' ? 'history.join' : 'history.open')}
          </Button>
        )}
        {isOver && item.hasChat && (
          <Button
            kind="quiet"
            size="s"
            icon="chat"
            onClick={() =>
              void openMeetingChat(shell, { communityId, roomId, sessionId: sessionId ?? undefined, time: item.time })
            }
          >
            {t('history.openChat')}
          </Button>
        )}
        {attendance && (
          <Button kind="quiet" size="s" icon="users" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
            {t(attendance === 'own' ? 'history.myAttendance' : 'history.attendance')}
          </Button>
        )}
      </footer>
      {isOpen && sessionId && <AttendanceList sessionId={sessionId} />}
    </li>
  );
}
