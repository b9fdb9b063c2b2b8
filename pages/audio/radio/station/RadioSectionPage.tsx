import type { CommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { AudioPage } from '../../frame/AudioPage.tsx';
import { HostList } from '../../frame/HostList.tsx';
import { openBroadcastEditor } from '../editor/openBroadcastEditor.ts';
import type { RadioSection } from '../parts/radioPlace.ts';
import { radioText } from '../parts/radioText.ts';
import { isLive, mayHost, type Station } from '../parts/station.ts';
import { AnnouncementsSection } from './AnnouncementsSection.tsx';
import { ProgramsSection } from './ProgramsSection.tsx';
import { RadioLiveSection } from './RadioLiveSection.tsx';
import { RadioScheduleCalendar } from './RadioScheduleCalendar.tsx';

/** Also members who may go on air for a single show only. */
function HostsSection({ station: { community, about } }: { station: Station }) {
  const { t } = radioText.useTexts();
  const ofShows = about.state === 'there' ? about.data.programs.flatMap(({ hostUserIds }) => hostUserIds) : [];
  const isHost = (access: CommunityAccess) => mayHost(access) || ofShows.some(userId => userId === access.userId);
  return <HostList community={community} isHost={isHost} otherwise={t('section.hosts')} />;
}

const contents = {
  live: RadioLiveSection,
  schedule: RadioScheduleCalendar,
  programs: ProgramsSection,
  hosts: HostsSection,
  announcements: AnnouncementsSection,
} as const satisfies Partial<Record<RadioSection, unknown>>;

interface RadioSectionPageProps {
  station: Station;
  section: keyof typeof contents;
}

export function RadioSectionPage({ station, section }: RadioSectionPageProps) {
  const { t } = radioText.useTexts();
  const shell = useShell();
  const Content = contents[section];
  const { broadcasts } = station;
  // Whoever comes while somebody speaks wants to listen first.
  const isOnAir = section === 'live' && broadcasts.state === 'there' && broadcasts.data.some(isLive);
  const isForNew = station.isHost && (section === 'live' || section === 'schedule');
  return (
    <AudioPage
      title={station.nameOf(section) ?? t(`section.${section}`)}
      actions={
        isForNew &&
        station.mayPlan && (
          <Button
            kind={isOnAir ? 'default' : 'primary'}
            icon="plus"
            onClick={() => openBroadcastEditor(shell, station)}
          >
            {t('editor.new')}
          </Button>
        )
      }
    >
      <Content station={station} />
      {isForNew && !station.mayPlan && <p className="audio-hint">{t('editor.ownerOnly')}</p>}
    </AudioPage>
  );
}
