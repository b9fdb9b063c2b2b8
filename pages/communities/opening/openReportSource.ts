import { messageStore } from '#chat/history/messageStore.ts';
import { messageLinkResolver } from '#chat/links/messageLinkResolver.ts';
import { showProfile } from '#people/opening/openProfile.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { listWorkspaceChannels } from '../joined/workspaceChannels.ts';
import { resolveCommunityLanding } from '../rules/communityLanding.ts';

export interface ReportSource {
  readonly targetType: string;
  readonly targetId: string;
  readonly conversationId?: string | null | undefined;
}

/** Leads moderators from a report to what somebody reported in the open community. */
export async function openReportSource(shell: Shell, report: ReportSource): Promise<void> {
  const { targetType, targetId, conversationId } = report;
  const { navigation, use } = shell;
  const { community } = use(communityStore).selection.getSnapshot();
  if (targetType === 'direct_message' || conversationId) {
    pushToast(systemText('system.restrictedDmReport'));
  } else if (targetType === 'message') {
    const channelId = await findChannelId(shell, targetId);
    const link = { type: 'community', communityId: community.id, messageId: targetId } as const;
    if (channelId) await openDeepLink(shell, { ...link, channelId });
    else pushToast(systemText('system.reportedMessageUnavailable'), 'error');
  } else if (targetType === 'user') {
    const member = community.members.find(({ userId }) => userId === targetId);
    if (member) await showProfile(shell, member);
    else pushToast(systemText('system.reportedProfileUnavailable'), 'error');
  } else await navigation.open(resolveCommunityLanding(community).view);
}

async function findChannelId({ use }: Shell, messageId: string): Promise<string | null> {
  const { selection } = use(communityStore);
  const loaded = listWorkspaceChannels(selection.getSnapshot().community).find(({ id }) =>
    use(messageStore)
      .of(id)
      .getSnapshot()
      .messages.some(message => message.id === messageId),
  );
  return loaded?.id ?? messageLinkResolver.findChannelId(messageId);
}
