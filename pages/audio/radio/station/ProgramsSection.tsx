import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { radioText } from '../parts/radioText.ts';
import type { Station } from '../parts/station.ts';
import { WhenOnStation } from '../parts/WhenOnStation.tsx';
import type { RadioProgramSchedule } from '../radioCommunityService.ts';

/** The shows that come back each week, by the station's clock. */
export function ProgramsSection({ station: { about, seesSchedule } }: { station: Station }) {
  const { t } = radioText.useTexts();
  const shell = useShell();
  return (
    <WhenOnStation loaded={about}>
      {({ programs, timeZone }) => {
        if (!programs.length)
          return <EmptyRoom scene="shelf" title={t('programs.empty')} text={t('programs.emptyHint')} />;
        return (
          <>
            {programs.map(({ id, title, description, hostUserIds, slots }) => {
              const hosts = hostUserIds.map(host => findPerson(shell, host)?.displayName ?? t('section.hosts'));
              const times = (seesSchedule ? slots : []).map(slot => {
                const time = writeSlot(slot);
                return slot.timeZone === timeZone ? time : `${time} (${writeZone(slot.timeZone)})`;
              });
              const facts = [...times, ...(hosts.length ? new Set(hosts) : ['—'])];
              return (
                <section key={id}>
                  <GroupHeading hint={facts.join(' · ')}>{title}</GroupHeading>
                  {description && <p className="audio-about">{description}</p>}
                </section>
              );
            })}
            {seesSchedule && <p className="audio-hint">{t('programs.zone', { zone: writeZone(timeZone) })}</p>}
          </>
        );
      }}
    </WhenOnStation>
  );
}

const writeZone = (timeZone: string) => timeZone.replaceAll('_', ' ');

/** "Monday 20:30" */
function writeSlot({ weekday, startsAtLocal }: RadioProgramSchedule): string {
  const [hour = 0, minute = 0] = startsAtLocal.split(':').map(Number);
  // The fourth of January 1970 was a Sunday.
  const time = Date.UTC(1970, 0, 4 + weekday, hour, minute);
  const form = { weekday: 'long', hour: 'numeric', minute: '2-digit', timeZone: 'UTC' } as const;
  return new Intl.DateTimeFormat(dateTimeService.getTag(), form).format(time);
}
