import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { useOffered } from '#core/flags/useOffered.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { createCommunityDialog } from '#shell/navigation/navigationServices.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { communityUnread } from '../unread/communityUnread.ts';
import { RailTile } from './RailTile.tsx';
import { useOpenCommunityId } from './useOpenCommunityId.ts';
import './ServerRail.css';

/** All communities of the person, beside the one that is open. */
export function ServerRail() {
  const { t } = useTranslation('navigation');
  const shell = useShell();
  const openId = useOpenCommunityId();
  const isHubOpen = useShellValue(
    shell => shell.navigation,
    ({ view }) => view === 'communityHub',
  );
  const unread = useShellValue(
    shell => shell.use(communityUnread),
    ({ communityUnreadById }) => communityUnreadById,
  );
  const joined = useShellValue(
    shell => shell.use(communityStore),
    communities => communities.filter(one => one.currentUserMembershipUserId && isCommunityKindEnabled(one.kind)),
  );
  const isDiscoveryOffered = useOffered('enableDiscovery');
  const dialog = shell.use(createCommunityDialog);
  const button = { 'data-arrow-stop': true, 'data-tooltip-side': 'right' } as const;
  return (
    <PathNav label={t('nav.communities.label')} next="panel" className="communities-rail server-rail">
      <IconButton
        {...button}
        icon="grid"
        label={t('nav.communities.label')}
        aria-current={isHubOpen ? 'page' : undefined}
        onClick={() => void shell.navigation.open('communityHub')}
      />
      <hr />
      <ScrollArea overlay>
        {joined.map(community => (
          <RailTile
            key={community.id}
            community={community}
            current={community.id === openId}
            unread={community.id in unread}
          />
        ))}
      </ScrollArea>
      {dialog && (
        <IconButton
          {...button}
          icon="plus"
          label={t('sidebar.createCommunity')}
          onClick={() => shell.dialogs.open(dialog, {})}
        />
      )}
      {isReleaseFeatureEnabled('discoveryMarketplace') && isDiscoveryOffered && (
        <IconButton
          {...button}
          icon="compass"
          label={t('nav.discover.aria')}
          onClick={() => void shell.navigation.open('discovery')}
        />
      )}
    </PathNav>
  );
}
