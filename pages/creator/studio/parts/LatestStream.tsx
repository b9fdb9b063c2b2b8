import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findLastStream, type LastStream } from '#live/shares/lastStream.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { StreamResult } from '../../controlRoom/StreamResult.tsx';

/** How the person's latest stream went. */
export function LatestStream() {
  const { t } = useTranslation('publisher');
  const latest = useLoaded(useShell().userId, () => findLastStream());
  return (
    <WhenLoaded loaded={latest} skeleton={<Skeleton shape="card" />}>
      {stream =>
        stream ? (
          <Result stream={stream} />
        ) : (
          <GroupHeading hint={t('studio.lastEmpty')}>{t('studio.last')}</GroupHeading>
        )
      }
    </WhenLoaded>
  );
}

function Result({ stream }: { stream: LastStream }) {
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
