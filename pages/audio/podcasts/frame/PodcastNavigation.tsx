import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { PathItem } from '#ui/layout/PathItem.tsx';
import { AudioPanel } from '../../frame/AudioPanel.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { openPodcastSection, type PodcastSection } from '../parts/podcastPlace.ts';
import { podcastText } from '../parts/podcastText.ts';
import { sectionIcons } from './sections.ts';

interface PodcastNavigationProps {
  podcast: Podcast;
  sections: readonly PodcastSection[];
  /** Also while an episode of it is open. */
  current: PodcastSection;
}

export function PodcastNavigation({ podcast, sections, current }: PodcastNavigationProps) {
  const { t } = podcastText.useTexts();
  const shell = useShell();
  const { community, access, episodes, discussion } = podcast;
  const { id: communityId, name } = community;
  const drafts = episodes.state === 'there' ? episodes.data.filter(({ status }) => status === 'draft').length : 0;
  return (
    <AudioPanel community={community} access={access} label={t('section.title', { name })}>
      {sections.map(section => (
        <PathItem
          key={section}
          icon={sectionIcons[section]}
          current={section === current}
          {...(section === 'listenerDiscussion' && { unread: discussion?.unread, count: discussion?.mentions })}
          end={section === 'drafts' && drafts > 0 && <small>{drafts}</small>}
          onClick={() => void openPodcastSection(shell, { communityId }, section)}
        >
          {podcast.nameOf(section) ?? t(`section.${section}`)}
        </PathItem>
      ))}
    </AudioPanel>
  );
}
