import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListHeading } from '#ui/lists/ListHeading.tsx';
import { meetingSession } from '../session/meetingSession.ts';
import type { MeetingHistoryItem } from './meetingHistory.ts';
import { type HistoryScope, meetingHistoryService } from './meetingHistoryService.ts';
import { HistoryRow } from './parts/HistoryRow.tsx';
import './MeetingHistoryPanel.css';

interface MeetingHistoryPanelProps {
  communityId: string;
  /** Without it all rooms. */
  roomId?: string;
  scope?: HistoryScope;
  /** The latest few, for narrow places. */
  compact?: boolean;
  /** May read who was in any of these meetings. */
  canViewAttendance?: boolean;
  /** The one that the person is in. */
  exceptSessionId?: string;
  /** Whether people meet in the room, and when next. The list is read again whenever this has become another. */
  roomState?: string;
}

/** The meetings of a community, planned and past: back in, to what was written, and to who was there. */
export function MeetingHistoryPanel(props: MeetingHistoryPanelProps) {
  const {
    communityId,
    scope = 'community',
    compact = false,
    canViewAttendance = false,
    exceptSessionId,
    roomId,
    roomState = '',
  } = props;
  const { t } = useTranslation('meetings');
  const [limit, most] = compact ? [4, 3] : [roomId ? 50 : 20, 40];
  const history = useLoaded(`${communityId} ${scope} ${limit}`, () =>
    meetingHistoryService.list(communityId, scope, limit),
  );
  // Who has just left a meeting, or sees that one has ended, finds it here.
  const insideSince = useShellValue(
    shell => shell.use(meetingSession),
    session => session.insideSince,
  );
  useReloadAfter(`${insideSince} ${roomState}`, history.reload);
  const title = t(scope === 'mine' ? 'history.mine' : 'history.title');
  function findAttendance(isGranted: boolean) {
    if (scope === 'mine' && !isGranted) return 'own';
    return scope === 'mine' || canViewAttendance || isGranted ? 'all' : undefined;
  }
  /** Whoever looks at one room sees there who is in it now. */
  const isShown = (item: MeetingHistoryItem) =>
    roomId ? item.roomId === roomId && item.status !== 'live' : item.sessionId !== exceptSessionId;
  const select = (items: readonly MeetingHistoryItem[]) => items.filter(isShown);
  const isEmpty = history.state === 'there' && !select(history.data.items).length;
  // A room has other things to say before anybody has met there.
  if (history.state === 'waiting' || (isEmpty && roomId)) return null;
  return (
    <section className="meetings-history" aria-label={title}>
      {compact ? <ListHeading title={title} /> : <GroupHeading>{title}</GroupHeading>}
      <WhenLoaded loaded={history}>
        {({ items, canViewAttendance: isGranted }) => (
          <ul>
            {select(items)
              .slice(0, most)
              .map(item => (
                <HistoryRow
                  key={`${item.roomId} ${item.sessionId}`}
                  item={item}
                  isNamedByDay={roomId !== undefined}
                  attendance={item.sessionId === null ? undefined : findAttendance(isGranted)}
                />
              ))}
          </ul>
        )}
      </WhenLoaded>
      <p className="meetings-history-note">
        {isEmpty && t('history.none')} {t('history.notRecorded')}
      </p>
    </section>
  );
}
