import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findLastStream } from '#live/shares/lastStream.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { StreamResult } from '../../controlRoom/StreamResult.tsx';

/** How the person's latest stream went. */
export function LatestStream() {
  const { t } = useTranslation('publisher');
  const latest = useLoaded(useShell().userId, () => findLastStream());
  const stream = latest.data;
  const about = stream && [stream.title, dateTimeService.formatCompactDateTime(stream.endedAt)];
  return (
    <section aria-label={t('studio.last')}>
      <GroupHeading hint={stream === null ? t('studio.lastEmpty') : about?.filter(Boolean).join(' · ')}>
        {t('studio.last')}
      </GroupHeading>
      <WhenLoaded loaded={latest} skeleton={<Skeleton shape="stats" rows={1} />}>
        {stream => stream && <StreamResult {...stream} />}
      </WhenLoaded>
    </section>
  );
}
