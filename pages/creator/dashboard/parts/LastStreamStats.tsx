import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { findLastStream } from '../../controlRoom/lastStream.ts';

/** How the latest stream went. Nothing for whoever has never been live. */
export function LastStreamStats() {
  const { t, locale } = useTranslation('publisher');
  const { userId } = useShell();
  const last = useLoaded(userId, () => findLastStream());
  if (last.state !== 'there' || !last.data) return null;
  const { title, endedAt, durationSeconds, peakConcurrentViewers, uniqueViewerCount, chatMessageCount } = last.data;
  const { format } = new Intl.NumberFormat(getUiLanguageTag(locale));
  const write = (count: number | null) => (count === null ? '–' : format(count));
  return (
    <section aria-label={t('dash.last')}>
      <GroupHeading hint={[title, dateTimeService.formatCompactDateTime(endedAt)].filter(Boolean).join(' · ')}>
        {t('dash.last')}
      </GroupHeading>
      <Stats
        rows={[
          { label: t('dash.lastLength'), value: writeDuration(durationSeconds) },
          { label: t('dash.lastPeak'), value: write(peakConcurrentViewers) },
          { label: t('dash.lastViewers'), value: write(uniqueViewerCount) },
          { label: t('dash.lastMessages'), value: write(chatMessageCount) },
        ]}
      />
    </section>
  );
}
