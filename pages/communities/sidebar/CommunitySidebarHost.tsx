import { type MouseEvent, useCallback, useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { settingsPages } from '#settings/dialog/settingsPages.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { activeVoiceRooms } from '#shell/navigation/badgeFacts.ts';
import { beginWriting } from '#shell/navigation/navigationServices.ts';
import { eventPoint } from '#shell/notices/eventPoint.ts';
import { bringChannel } from '../channels/bringChannel.ts';
import { moveChannel } from '../channels/channelActions.ts';
import { createChannelDialog } from '../channels/channelDialogs.ts';
import { listChannelMenu } from '../channels/channelMenu.ts';
import { communityStore } from '../joined/communityStore.ts';
import { useShownMembers } from '../members/useShownMembers.ts';
import { openCommunityMenu } from '../menus/communityMenu.ts';
import { joinCommunityDialog, joinWithInviteDialog } from '../menus/menuServices.ts';
import { openCommunityHome } from '../opening/openCommunity.ts';
import { communityPanel } from '../panels/communityPanel.ts';
import type { WorkspaceCategory, WorkspaceChannel } from '../records/workspaceCommunity.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { bringCategory, createCategory } from '../structure/categoryActions.ts';
import { CommunitySidebar } from './CommunitySidebar.tsx';

/** Gives the channel list what the shell holds. */
export function CommunitySidebarHost() {
  const shell = useShell();
  const { t } = useTranslation('community');
  const { features, overlays, dialogs, use, userId } = shell;
  const { community, channel } = useShellValue(shell => shell.use(communityStore).selection);
  useEffect(() => use(communityStore).openCommunity(community.id), [use, community.id]);
  const joining = use(joinCommunityDialog);
  const joiningWithInvite = use(joinWithInviteDialog);
  const voiceRooms = useStoreValue(use(activeVoiceRooms));
  const access = getCommunityAccess(userId, community);
  const currentUser = useShownMembers(community.members).find(member => member.userId === userId);
  const hasSoundSettings = features.entriesOf(settingsPages).some(({ section }) => section === 'Voice & Video');
  const create = (categoryId?: string) => void dialogs.open(createChannelDialog, { community, categoryId });

  // These two go to every channel, and there may be hundreds.
  const selectChannel = useCallback(
    ({ id }: WorkspaceChannel) => {
      const { selection } = use(communityStore);
      if (id === selection.getSnapshot().channel.id) use(beginWriting)();
      else selection.setActiveChannelId(id);
    },
    [use],
  );
  const openChannelMenu = useCallback(
    (event: MouseEvent, target: WorkspaceChannel) => {
      event.preventDefault();
      // Read only now, as the community changes with each of its members.
      const { community } = shell.use(communityStore).selection.getSnapshot();
      shell.overlays.openContextMenu(eventPoint(event), target.name, listChannelMenu(shell, community, target));
    },
    [shell],
  );
  function openCategoryMenu(event: MouseEvent, { id, name }: WorkspaceCategory) {
    event.preventDefault();
    const manage = () => void dialogs.open(communityPanel, { communityId: community.id, section: 'channels' });
    overlays.openContextMenu(eventPoint(event), name, [
      { icon: 'plus', label: t('structure.createIn', { name }), onSelect: () => create(id) },
      { icon: 'settings', label: t('sidebar.manageChannels'), onSelect: manage },
    ]);
  }
  return (
    <CommunitySidebar
      community={community}
      access={access}
      currentUser={currentUser}
      onOpenSoundSettings={hasSoundSettings ? focus => overlays.openSettings('Voice & Video', focus) : undefined}
      activeChannelId={channel.id}
      voiceRooms={new Map(voiceRooms.map(room => [room.channelId, room]))}
      onSelectChannel={selectChannel}
      onChannelContextMenu={openChannelMenu}
      onCreateChannel={create}
      onMoveChannel={(categoryId, channelId, direction) =>
        void moveChannel(shell, { communityId: community.id, categoryId, channelId }, direction)
      }
      onBringChannel={(channelId, spot) => void bringChannel(shell, community.id, channelId, spot)}
      onBringCategory={(categoryId, placeId) => void bringCategory(shell, community.id, categoryId, placeId)}
      onCategoryContextMenu={openCategoryMenu}
      onCreateCategory={name => void createCategory(shell, community.id, name)}
      onJoin={joining ? () => void dialogs.open(joining, { communityId: community.id }) : undefined}
      onJoinWithInvite={joiningWithInvite ? () => void dialogs.open(joiningWithInvite, {}) : undefined}
      onOpenPanel={() => void dialogs.open(communityPanel, { communityId: community.id })}
      onContextMenu={event => openCommunityMenu(shell, community, event)}
      onOpenCommunityHome={access.isMember ? () => void openCommunityHome(shell, community.id) : undefined}
      onReloadChannels={() => void use(communityStore).reloadCommunity(community.id)}
    />
  );
}
