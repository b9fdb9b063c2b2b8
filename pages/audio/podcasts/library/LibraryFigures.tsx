import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { Stats } from '#ui/lists/Stats.tsx';
import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';
import { podcastText } from '../parts/podcastText.ts';
import { writeRuntime } from '../parts/writeMinutes.ts';

/** How much there is to hear, and how much of it was heard. Not every backend counts that. */
export function LibraryFigures({ episodes }: { episodes: readonly PodcastEpisode[] }) {
  const { t, locale } = podcastText.useTexts();
  const sum = (read: (episode: PodcastEpisode) => number) => episodes.reduce((total, one) => total + read(one), 0);
  const plays = sum(({ listenerCount }) => listenerCount);
  return (
    <section aria-label={t('figures.title')}>
      <Stats
        rows={[
          { label: t('figures.published'), value: writeNumber(episodes.length, locale) },
          ...(plays > 0 ? [{ label: t('figures.plays'), value: writeNumber(plays, locale) }] : []),
          {
            label: t('figures.runtime'),
            value: writeRuntime(
              sum(({ durationSeconds }) => durationSeconds),
              locale,
            ),
          },
        ]}
      />
    </section>
  );
}
