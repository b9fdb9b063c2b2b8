import { channelDialog } from '#communities/menus/menuServices.ts';
import { offerInvitations } from '#communities/menus/offerInvitations.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { type CommunityAccess, hasCommunityPermission } from '#communities/rules/communityPermissions.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** What both the header and the composer lead to, as far as the person may do it. */
export function useChannelTools(community: WorkspaceCommunity, channel: WorkspaceChannel, access: CommunityAccess) {
  const shell = useShell();
  const { use, dialogs } = shell;
  const topic = hasCommunityPermission(access, 'manageChannels') ? use(channelDialog) : null;
  return {
    onOpenTopic: topic ? () => void dialogs.open(topic, { community, channel, beginsAt: 'topic' }) : undefined,
    onOpenInvite: offerInvitations(shell, community, access),
  };
}
