import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListHeading } from '#ui/lists/ListHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { type HistoryScope, meetingHistoryService } from './meetingHistoryService.ts';
import { HistoryRow } from './parts/HistoryRow.tsx';
import './MeetingHistoryPanel.css';

interface MeetingHistoryPanelProps {
  communityId: string;
  scope?: HistoryScope;
  /** The latest few, for narrow places. */
  compact?: boolean;
  /** May read who was in any of these meetings. */
  canViewAttendance?: boolean;
}

/** The meetings of a community, planned and past: back in, to what was written, and to who was there. */
export function MeetingHistoryPanel(props: MeetingHistoryPanelProps) {
  const { communityId, scope = 'community', compact = false, canViewAttendance = false } = props;
  const { t } = useTranslation('meetings');
  const limit = compact ? 3 : 20;
  const history = useLoaded(`${communityId} ${scope} ${limit}`, () =>
    meetingHistoryService.list(communityId, scope, limit),
  );
  const title = t(scope === 'mine' ? 'history.mine' : 'history.title');
  const nothing = compact ? null : (
    <EmptyRoom scene="calendar" small title={t('history.none')} text={t('history.noneHint')} />
  );
  return (
    <section className="meetings-history" aria-label={title}>
      {compact ? <ListHeading title={title} /> : <GroupHeading>{title}</GroupHeading>}
      <WhenLoaded loaded={history} skeleton={<Skeleton rows={limit === 3 ? 2 : 4} />}>
        {({ items, canViewAttendance: isGranted }) =>
          items.length ? (
            <ul>
              {items.slice(0, compact ? 3 : 40).map(item => (
                <HistoryRow
                  key={`${item.roomId} ${item.sessionId}`}
                  item={item}
                  showsAttendance={item.sessionId !== null && (scope === 'mine' || canViewAttendance || isGranted)}
                />
              ))}
            </ul>
          ) : (
            nothing
          )
        }
      </WhenLoaded>
    </section>
  );
}
