import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import type { BusinessEvent } from '../recentEvents.ts';

interface RecentActivityProps {
  events: readonly BusinessEvent[];
}

const most = 4;

/** What was published or approved last. */
export function RecentActivity({ events }: RecentActivityProps) {
  const { t } = useTranslation('businessOwner');
  const rows = events
    .flatMap(({ title, time }) => (time ? { title, time: Date.parse(time) } : []))
    .sort((one, other) => other.time - one.time)
    .slice(0, most)
    .map(({ title, time }) => ({ label: title, value: dateTimeService.formatEventDay(new Date(time)) }));
  return (
    <section aria-label={t('overview.recent')}>
      <GroupHeading>{t('overview.recent')}</GroupHeading>
      {rows.length ? <KeyValue rows={rows} /> : <p>{t('overview.noActivity')}</p>}
    </section>
  );
}
