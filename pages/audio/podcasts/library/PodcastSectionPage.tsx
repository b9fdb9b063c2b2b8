import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { AudioPage } from '../../frame/AudioPage.tsx';
import { PodcastModerationPanel } from '../moderation/PodcastModerationPanel.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { editEpisode, type PodcastSection } from '../parts/podcastPlace.ts';
import { podcastText } from '../parts/podcastText.ts';
import { AboutSection } from './AboutSection.tsx';
import { DraftsSection } from './DraftsSection.tsx';
import { EpisodesSection } from './EpisodesSection.tsx';
import { editSeries } from './editSeries.ts';
import { HostsSection } from './HostsSection.tsx';
import { SeriesSection } from './SeriesSection.tsx';

const contents = {
  episodes: EpisodesSection,
  series: SeriesSection,
  hosts: HostsSection,
  about: AboutSection,
  drafts: DraftsSection,
  moderation: PodcastModerationPanel,
} as const satisfies Partial<Record<PodcastSection, unknown>>;

const hints: Partial<Record<PodcastSection, 'series.hint' | 'hosts.hint' | 'about.hint'>> = {
  series: 'series.hint',
  hosts: 'hosts.hint',
  about: 'about.hint',
};

interface PodcastSectionPageProps {
  podcast: Podcast;
  section: keyof typeof contents;
}

export function PodcastSectionPage({ podcast, section }: PodcastSectionPageProps) {
  const { t } = podcastText.useTexts();
  const shell = useShell();
  const Content = contents[section];
  const hint = hints[section];
  const { drafts, managesSeries } = podcast.rights;
  const isNewOffered = drafts && (section === 'episodes' || section === 'drafts');
  return (
    <AudioPage
      title={podcast.nameOf(section) ?? t(section === 'drafts' ? 'drafts.title' : `section.${section}`)}
      hint={hint && t(hint)}
      actions={
        <>
          {isNewOffered && (
            <Button kind="primary" icon="plus" onClick={() => void editEpisode(shell)}>
              {t('editor.new')}
            </Button>
          )}
          {managesSeries && section === 'series' && (
            <Button kind="primary" icon="plus" onClick={() => editSeries(shell, podcast)}>
              {t('series.new')}
            </Button>
          )}
        </>
      }
    >
      <Content podcast={podcast} />
    </AudioPage>
  );
}
