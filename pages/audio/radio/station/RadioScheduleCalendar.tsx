import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { browserTimeZone } from '#core/values/zonedTime.ts';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { RadioSession } from '../../catalogue/audioRecords.ts';
import { radioText } from '../parts/radioText.ts';
import { isLive, isOver, listPlanned, type Station } from '../parts/station.ts';
import { WhenOnStation } from '../parts/WhenOnStation.tsx';
import { BroadcastRow } from './BroadcastRow.tsx';

/** What comes, day by day and by the reader's own clock. Hosts also find what is over, with its team and its history. */
export function RadioScheduleCalendar({ station: { broadcasts, about, isHost } }: { station: Station }) {
  const { t } = radioText.useTexts();
  const ownZone = browserTimeZone();
  const isElsewhere = about.state === 'there' && about.data.timeZone !== ownZone;
  return (
    <WhenOnStation loaded={broadcasts}>
      {all => {
        const planned = listPlanned(all, isHost);
        const days = Map.groupBy(planned, ({ startsAt }) => dateTimeService.getCalendarDayKey(startsAt));
        const past = isHost ? all.filter(isOver) : [];
        return (
          <>
            {!planned.length && (
              <EmptyRoom
                small={past.length > 0}
                scene="calendar"
                title={t(all.some(isLive) ? 'schedule.empty' : 'live.empty')}
                text={t('live.emptyHint')}
              />
            )}
            {[...days].map(([day, those]) => (
              <section key={day}>
                <GroupHeading count={those.length}>{dateTimeService.formatEventDay(those[0]!.startsAt)}</GroupHeading>
                <BroadcastList broadcasts={those} isDayKnown />
              </section>
            ))}
            {planned.length > 0 && isElsewhere && <p className="audio-hint">{t('schedule.ownTime')}</p>}
            {past.length > 0 && (
              <section>
                <GroupHeading>{t('schedule.past')}</GroupHeading>
                <BroadcastList broadcasts={past} />
              </section>
            )}
          </>
        );
      }}
    </WhenOnStation>
  );
}

interface BroadcastListProps {
  broadcasts: readonly RadioSession[];
  isDayKnown?: boolean;
}

const BroadcastList = ({ broadcasts, isDayKnown }: BroadcastListProps) => (
  <ul className="audio-broadcasts">
    {broadcasts.map(broadcast => (
      <BroadcastRow key={broadcast.id} broadcast={broadcast} isDayKnown={isDayKnown} />
    ))}
  </ul>
);
