import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { radioText } from '../parts/radioText.ts';
import { listPlanned, type Station } from '../parts/station.ts';
import { BroadcastRow } from './BroadcastRow.tsx';

/** What comes, day by day and by the reader's own clock. */
export function ScheduleSection({ station: { broadcasts } }: { station: Station }) {
  const { t } = radioText.useTexts();
  return (
    <WhenLoaded loaded={broadcasts}>
      {all => {
        const planned = listPlanned(all);
        if (!planned.length)
          return <EmptyRoom scene="calendar" title={t('schedule.empty')} text={t('schedule.emptyHint')} />;
        const days = Map.groupBy(planned, ({ startsAt }) => dateTimeService.getCalendarDayKey(startsAt));
        return [...days].map(([day, those]) => (
          <section key={day}>
            <GroupHeading>{dateTimeService.formatEventDay(those[0]!.startsAt)}</GroupHeading>
            <ul className="audio-broadcasts">
              {those.map(broadcast => (
                <BroadcastRow key={broadcast.id} broadcast={broadcast} />
              ))}
            </ul>
          </section>
        ));
      }}
    </WhenLoaded>
  );
}
