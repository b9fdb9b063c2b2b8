import { channelDialog, inviteDialog } from '#communities/menus/menuServices.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { type CommunityAccess, hasCommunityPermission } from '#communities/rules/communityAccess.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** What both the header and the composer lead to, as far as the person may do it. */
export function useChannelTools(community: WorkspaceCommunity, channel: WorkspaceChannel, access: CommunityAccess) {
  const { use, dialogs } = useShell();
  const topic = hasCommunityPermission(access, 'manageChannels') ? use(channelDialog) : null;
  const invitation = hasCommunityPermission(access, 'createInvites') ? use(inviteDialog) : null;
  return {
    onOpenTopic: topic ? () => void dialogs.open(topic, { community, channel, beginsAt: 'topic' }) : undefined,
    onOpenInvite: invitation ? () => void dialogs.open(invitation, { community }) : undefined,
  };
}
