import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { editEpisode } from '../parts/podcastPlace.ts';
import { podcastText } from '../parts/podcastText.ts';
import { WhenInLibrary } from '../parts/WhenInLibrary.tsx';
import { EpisodeList } from './EpisodeList.tsx';
import { LibraryFigures } from './LibraryFigures.tsx';

export function EpisodesSection({ podcast }: { podcast: Podcast }) {
  const { t } = podcastText.useTexts();
  const shell = useShell();
  const { drafts } = podcast.rights;
  return (
    <WhenInLibrary loaded={podcast.episodes}>
      {all => {
        const published = all.filter(({ status }) => status === 'published');
        if (published.length) {
          return (
            <>
              <LibraryFigures episodes={published} />
              <HeadingLift value={2}>
                <EpisodeList podcast={podcast} episodes={published} />
              </HeadingLift>
            </>
          );
        }
        return (
          <EmptyRoom
            scene="microphone"
            title={t('episodes.empty')}
            text={t(drafts ? 'episodes.first' : 'episodes.emptyHint')}
            {...(drafts && { verb: t('editor.new'), onAct: () => void editEpisode(shell) })}
          />
        );
      }}
    </WhenInLibrary>
  );
}
