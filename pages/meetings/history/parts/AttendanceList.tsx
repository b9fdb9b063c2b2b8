import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { meetingHistoryService } from '../meetingHistoryService.ts';
import { writeLength } from './writeLength.ts';

/** Who was in a meeting, and for how long. */
export function AttendanceList({ sessionId }: { sessionId: string }) {
  const { t, locale } = useTranslation('meetings');
  const people = useLoaded(sessionId, () => meetingHistoryService.attendance(sessionId));
  return (
    <ul className="meetings-attendance" aria-label={t('history.attendance')}>
      <WhenLoaded loaded={people} skeleton={<Skeleton rows={2} />}>
        {all =>
          all.map(({ userId, displayName, role, durationSeconds, reconnectCount, finalState }) => (
            <li key={userId ?? displayName}>
              <ListRow
                start={<MemberAvatar userId={userId ?? undefined} displayName={displayName} size={28} imageAlt="" />}
                title={displayName}
                detail={[
                  t(`role.${role}`),
                  durationSeconds !== null && writeLength(durationSeconds, locale),
                  reconnectCount > 0 && t('attendance.reconnected', { count: reconnectCount }),
                  finalState !== 'ended' && t(`attendance.${finalState}`),
                ]
                  .filter(Boolean)
                  .join(' · ')}
              />
            </li>
          ))
        }
      </WhenLoaded>
    </ul>
  );
}
