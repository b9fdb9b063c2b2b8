import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import type { LastStream } from '../../controlRoom/lastStream.ts';
import { StreamResult } from '../../controlRoom/StreamResult.tsx';

export function LatestStream({ stream }: { stream: LastStream }) {
  const { t } = useTranslation('publisher');
  const { title, endedAt } = stream;
  return (
    <section aria-label={t('studio.last')}>
      <GroupHeading hint={[title, dateTimeService.formatCompactDateTime(endedAt)].filter(Boolean).join(' · ')}>
        {t('studio.last')}
      </GroupHeading>
      <StreamResult {...stream} />
    </section>
  );
}
