import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';

interface RecentActivityProps {
  events: readonly { readonly title: string; readonly time: string | null | undefined }[];
}

/** What was published or approved last. */
export function RecentActivity({ events }: RecentActivityProps) {
  const { t } = useTranslation('businessOwner');
  const rows = events
    .flatMap(({ title, time }) => (time ? { title, time: Date.parse(time) } : []))
    .sort((one, other) => other.time - one.time)
    .map(({ title, time }) => ({ label: title, value: dateTimeService.formatEventDay(new Date(time)) }));
  if (!rows.length) return null;
  return (
    <section aria-label={t('overview.recent')}>
      <GroupHeading>{t('overview.recent')}</GroupHeading>
      <KeyValue rows={rows} />
    </section>
  );
}
