import { openCommunityMenu } from '#communities/menus/communityMenu.ts';
import { joinCommunityDialog } from '#communities/menus/menuServices.ts';
import { communityPanel } from '#communities/panels/communityPanel.ts';
import { CommunityHeader } from '#communities/sidebar/CommunityHeader.tsx';
import { channelListFoot } from '#communities/sidebar/channelListFoot.ts';
import { useVerification } from '#communities/surfaces/useVerification.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { PathItem } from '#ui/layout/PathItem.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Panel } from '#ui/layout/Sheet.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { openSection, type PodcastSection } from '../parts/podcastPlace.ts';
import { podcastText } from '../parts/podcastText.ts';
import { sectionIcons } from './sections.ts';

interface PodcastNavigationProps {
  podcast: Podcast;
  sections: readonly PodcastSection[];
  /** Also while an episode of it is open. */
  current: PodcastSection;
}

/** The parts of a podcast, where other communities have their channels. */
export function PodcastNavigation({ podcast, sections, current }: PodcastNavigationProps) {
  const { t } = podcastText.useTexts();
  const { t: tCommunity } = useTranslation('community');
  const shell = useShell();
  const { community, access, episodes } = podcast;
  const { id: communityId, name } = community;
  const joining = access.canJoin ? shell.use(joinCommunityDialog) : null;
  const drafts = episodes.state === 'there' ? episodes.data.filter(({ status }) => status === 'draft').length : 0;
  return (
    <Panel label={name} className="communities-sidebar">
      <CommunityHeader
        community={community}
        access={access}
        verification={useVerification(communityId)}
        onOpenPanel={() => void shell.dialogs.open(communityPanel, { communityId })}
        onContextMenu={event => openCommunityMenu(shell, community, event)}
      />
      <PathNav label={t('section.title', { name })} next="page">
        <ScrollArea overlay>
          {access.isVisitor && (
            <Notice
              className="communities-visitor"
              {...(joining && {
                action: {
                  label: tCommunity('discovery.join'),
                  onSelect: () => void shell.dialogs.open(joining, { communityId }),
                },
              })}
            >
              {tCommunity('sidebar.visitor.podcast')}
            </Notice>
          )}
          {sections.map(section => (
            <PathItem
              key={section}
              icon={sectionIcons[section]}
              current={section === current}
              end={section === 'drafts' && drafts > 0 && <small>{drafts}</small>}
              onClick={() => void openSection(shell, { communityId }, section)}
            >
              {t(`section.${section}`)}
            </PathItem>
          ))}
        </ScrollArea>
      </PathNav>
      <SlotPlace slot={channelListFoot} props={{}} />
    </Panel>
  );
}
