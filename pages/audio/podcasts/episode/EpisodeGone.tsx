import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { openPodcastSection } from '../parts/podcastPlace.ts';
import { podcastText } from '../parts/podcastText.ts';

/** For whoever follows a link to an episode, or comes back to one, that was taken back meanwhile. */
export function EpisodeGone({ communityId }: { communityId: string }) {
  const { t } = podcastText.useTexts();
  const shell = useShell();
  return (
    <Page label={t('episode.gone')}>
      <EmptyRoom
        scene="telescope"
        title={t('episode.gone')}
        text={t('episode.goneHint')}
        verb={t('episode.all')}
        onAct={() => void openPodcastSection(shell, { communityId }, 'episodes')}
      />
    </Page>
  );
}
