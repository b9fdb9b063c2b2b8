import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { editEpisode } from '../parts/podcastPlace.ts';
import { podcastText } from '../parts/podcastText.ts';
import { writeMinutes } from '../parts/writeMinutes.ts';
import { EpisodeList } from './EpisodeList.tsx';

export function EpisodesSection({ podcast }: { podcast: Podcast }) {
  const { t, locale } = podcastText.useTexts();
  const shell = useShell();
  const { publishes } = podcast.rights;
  return (
    <WhenLoaded loaded={podcast.episodes}>
      {all => {
        const published = all.filter(({ status }) => status === 'published');
        if (published.length) {
          const seconds = published.reduce((total, { durationSeconds }) => total + durationSeconds, 0);
          return (
            <>
              <p className="audio-hint">
                {t('episodes.summary', { count: published.length })} · {writeMinutes(seconds, locale)}
              </p>
              <EpisodeList podcast={podcast} episodes={published} />
            </>
          );
        }
        return (
          <EmptyRoom
            scene="microphone"
            title={t('episodes.empty')}
            text={t(publishes ? 'episodes.first' : 'episodes.emptyHint')}
            {...(publishes && { verb: t('editor.new'), onAct: () => void editEpisode(shell) })}
          />
        );
      }}
    </WhenLoaded>
  );
}
