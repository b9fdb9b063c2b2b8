import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Timeline } from '#ui/lists/Timeline.tsx';
import { useUpToDate } from '../../../frame/useUpToDate.ts';
import { radioText } from '../../parts/radioText.ts';
import { type RadioAuditEntry, type RadioSessionHost, radioTeam } from '../../radioTeam.ts';
import { describeEvent } from './describeEvent.ts';

/** As many as are worth a look beside everything else. */
const mostShown = 8;

interface HistorySectionProps {
  broadcastId: string;
  /** Read again with all that happens to the broadcast. */
  team: readonly RadioSessionHost[] | undefined;
}

/** Who did what with a broadcast lately. */
export function HistorySection({ broadcastId, team }: HistorySectionProps) {
  const { t, locale } = radioText.useTexts();
  const shell = useShell();
  const history = useUpToDate(broadcastId, team, () => radioTeam.getRadioAuditHistory(broadcastId));
  const nameOf = (userId: string | null) => (userId && findPerson(shell, userId)?.displayName) || t('audience.unknown');
  const toRow = (event: RadioAuditEntry) => ({
    id: event.id,
    title: describeEvent(event, { t, locale, nameOf }),
    detail: `${nameOf(event.actorId)} · ${dateTimeService.formatCompactDateTime(event.createdAt)}`,
  });
  return (
    <section>
      <GroupHeading count={history.state === 'there' ? history.data.length : undefined}>
        {t('history.title')}
      </GroupHeading>
      <WhenLoaded loaded={history} empty={<p className="audio-hint">{t('history.empty')}</p>}>
        {all => <Timeline rows={all.slice(0, mostShown).map(toRow)} />}
      </WhenLoaded>
    </section>
  );
}
