import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { editEpisode } from '../parts/podcastPlace.ts';
import { podcastText } from '../parts/podcastText.ts';
import { WhenInLibrary } from '../parts/WhenInLibrary.tsx';
import { EpisodeList } from './EpisodeList.tsx';

/** What isn't out yet, and what no longer is. */
export function DraftsSection({ podcast }: { podcast: Podcast }) {
  const { t } = podcastText.useTexts();
  const shell = useShell();
  return (
    <WhenInLibrary loaded={podcast.episodes}>
      {all => {
        const hidden = all.filter(({ status }) => status !== 'published');
        if (!hidden.length) {
          return (
            <EmptyRoom
              scene="shelf"
              title={t('drafts.empty')}
              text={t('drafts.create')}
              {...(podcast.rights.drafts && { verb: t('editor.new'), onAct: () => void editEpisode(shell) })}
            />
          );
        }
        return (
          <>
            <p className="audio-hint">{t('drafts.hint')}</p>
            <HeadingLift value={2}>
              <EpisodeList podcast={podcast} episodes={hidden} />
            </HeadingLift>
          </>
        );
      }}
    </WhenInLibrary>
  );
}
