import { settingsService } from '#core/settings/settingsService.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { systemText } from '#shell/notices/systemText.ts';
import type { MenuItem, MenuItems } from '#ui/layers/MenuPopup.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { canManageCommunityChannels, getCommunityAccess } from '../rules/communityAccess.ts';
import { deleteChannel } from './channelActions.ts';
import { editChannelDialog } from './channelDialogs.ts';

/** What a channel offers wherever it is listed. */
export function listChannelMenu(shell: Shell, community: WorkspaceCommunity, channel: WorkspaceChannel): MenuItems {
  const { use, dialogs, userId } = shell;
  const { id, name } = channel;
  const policy = use(notificationPolicyStateService);
  const isMuted = policy.getSnapshot().mutedChannelIds.includes(id);
  const letsMentionsThrough = settingsService.getSettings().notificationSettings.allowMentionsFromMutedScopes;
  const items: MenuItem[] = [
    {
      icon: isMuted ? 'bell' : 'bellOff',
      label: systemText(isMuted ? 'context.unmuteChannel' : 'context.muteChannel'),
      detail: letsMentionsThrough && !isMuted ? systemText('context.mentionsGetThrough') : undefined,
      onSelect() {
        policy.setChannelMuted(id, !isMuted);
        pushToast(systemText(isMuted ? 'system.contextUnmuted' : 'system.contextMuted', { name }), 'success');
      },
    },
    {
      icon: 'copy',
      label: systemText('context.copyChannelId'),
      onSelect: () => void copyWithNotice(id, systemText('system.channelIdCopied')),
    },
  ];
  const access = getCommunityAccess(userId, community);
  if (canManageCommunityChannels(access)) {
    items.push({
      icon: 'edit',
      label: systemText('context.editChannel'),
      onSelect: () => void dialogs.open(editChannelDialog, { community, channel }),
    });
  }
  if (access.isOwner) {
    items.push({
      icon: 'trash',
      tone: 'danger',
      label: systemText('context.deleteChannel'),
      disabled: community.categories.flatMap(({ channels }) => channels).length < 2,
      onSelect: () => void deleteChannel(shell, community, channel),
    });
  }
  return items;
}
