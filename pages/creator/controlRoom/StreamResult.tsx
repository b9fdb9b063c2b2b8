import { writeNumber } from '#i18n/languages/writeNumber.ts';
import type { BroadcastSummary } from '#live/shares/lastStream.ts';
import { Heard } from '#ui/controls/Heard.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { goLiveText } from '../goLive/goLiveText.ts';

type StreamResultProps = Pick<BroadcastSummary, 'durationSeconds'> & Partial<BroadcastSummary>;

/** How a stream went, in four numbers. A dash stands for what nobody has counted. */
export function StreamResult({ durationSeconds, ...counts }: StreamResultProps) {
  const { t, locale } = goLiveText.useTexts();
  const write = (count: number | null | undefined) =>
    typeof count === 'number' ? writeNumber(count, locale) : <Heard instead="—">{t('summary.unmeasured')}</Heard>;
  return (
    <Stats
      rows={[
        { label: t('summary.duration'), value: writeDuration(durationSeconds) },
        { label: t('summary.peak'), value: write(counts.peakConcurrentViewers) },
        { label: t('figures.viewers'), value: write(counts.uniqueViewerCount) },
        { label: t('summary.messages'), value: write(counts.chatMessageCount) },
      ]}
    />
  );
}
