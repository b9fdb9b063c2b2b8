import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { openRadioSection } from '../parts/radioPlace.ts';
import { radioText } from '../parts/radioText.ts';
import { isLive, listPlanned, type Station } from '../parts/station.ts';
import { WhenOnStation } from '../parts/WhenOnStation.tsx';
import { BroadcastRow } from './BroadcastRow.tsx';
import { OnAir } from './OnAir.tsx';

/** As many as are worth knowing beside what is on the air. */
const mostNext = 3;

/** What can be heard now, and what comes next. */
export function RadioLiveSection({ station }: { station: Station }) {
  const { t } = radioText.useTexts();
  const shell = useShell();
  return (
    <WhenOnStation loaded={station.broadcasts}>
      {all => {
        const live = all.filter(isLive);
        const planned = station.seesSchedule ? listPlanned(all) : [];
        return (
          <>
            {live.map(broadcast => (
              <OnAir key={broadcast.id} broadcast={broadcast} />
            ))}
            {!live.length && <EmptyRoom scene="microphone" title={t('live.empty')} text={t('live.emptyHint')} />}
            {planned.length > 0 && (
              <section>
                <GroupHeading
                  action={
                    planned.length > mostNext && (
                      <Button
                        kind="quiet"
                        size="s"
                        onClick={() => void openRadioSection(shell, station.community.id, 'schedule')}
                      >
                        {t('section.schedule')}
                      </Button>
                    )
                  }
                >
                  {t('live.next')}
                </GroupHeading>
                <ul className="audio-broadcasts">
                  {planned.slice(0, mostNext).map(broadcast => (
                    <BroadcastRow key={broadcast.id} broadcast={broadcast} />
                  ))}
                </ul>
              </section>
            )}
          </>
        );
      }}
    </WhenOnStation>
  );
}
