import { type MouseEvent, useEffect } from 'react';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { WorkspaceMessage } from '#shell/communities/workspaceMessage.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { inviteDialog, joinCommunityDialog } from '#shell/menus/menuServices.ts';
import { blockedUserIds } from '#shell/navigation/badgeFacts.ts';
import { openCommunity } from '#shell/navigation/openCommunity.ts';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { pointBeside } from '#shell/notices/eventPoint.ts';
import { communityCalendar } from '../events/communityCalendar.ts';
import type { WorkspaceChannel, WorkspaceCommunity, WorkspaceMember } from '../records/workspaceCommunity.ts';
import { canViewChannel } from '../rules/channelAccess.ts';
import { getCommunityAccess, hasCommunityPermission } from '../rules/communityAccess.ts';
import { CommunityHome } from './CommunityHome.tsx';
import { useUpcomingEvents } from './home/useUpcomingEvents.ts';
import { useVerification } from './useVerification.ts';

/** Gives the page of a community what the shell holds. */
export function CommunityHomeHost({ communityId }: PlaceOf<'communityHome'>) {
  const { workspace } = useShell();
  const community = useStoreValue(workspace.communities, all => all.find(({ id }) => id === communityId));
  useEffect(() => workspace.openCommunity(communityId), [workspace, communityId]);
  return community ? <OpenHome key={communityId} community={community} /> : null;
}

function OpenHome({ community }: { community: WorkspaceCommunity }) {
  const shell = useShell();
  const { features, navigation, dialogs, overlays, use, userId = '' } = shell;
  const access = getCommunityAccess(userId, community);
  const blocked = useStoreValue(use(blockedUserIds));
  const channels = community.categories
    .flatMap(category => category.channels)
    .filter(channel => canViewChannel(access, channel));
  const news = channels.find(channel => channel.type === 'announcement');
  const events = useUpcomingEvents(community.id);
  const announcement = useNewestMessage(community.id, news, blocked);
  const invitation = hasCommunityPermission(access, 'createInvites') ? use(inviteDialog) : null;
  const joining = access.isVisitor ? use(joinCommunityDialog) : null;

  async function openChat(channel?: WorkspaceChannel) {
    const isThere = await openCommunity(shell, community.id, channel?.id);
    if (isThere && joining && !channel) dialogs.open(joining, { communityId: community.id });
  }
  return (
    <CommunityHome
      community={community}
      access={access}
      members={community.members.filter(member => !blocked.includes(member.userId))}
      announcement={news && announcement && { channel: news, body: announcement.body }}
      events={events.filter(({ channelId }) => !channelId || channels.some(({ id }) => id === channelId))}
      verification={useVerification(community.id)}
      onInvite={invitation ? () => void dialogs.open(invitation, { community }) : undefined}
      onOpenChat={channel => void openChat(channel)}
      onOpenMember={(event: MouseEvent, member: WorkspaceMember) => overlays.openProfile(member, pointBeside(event))}
      onOpenEvent={features.screenOf('events') && (eventId => void navigation.open({ view: 'events', eventId }))}
      onAttend={communityCalendar.attend}
      onBack={() => void navigation.open('communityHub')}
    />
  );
}

const nothing = createStore({ messages: [] as readonly WorkspaceMessage[] });

function useNewestMessage(communityId: string, channel: WorkspaceChannel | undefined, blocked: readonly string[]) {
  const { workspace } = useShell();
  const channelId = channel?.id;
  useEffect(
    () => (channelId ? workspace.openChannel({ communityId, channelId }) : undefined),
    [workspace, communityId, channelId],
  );
  return useStoreValue(channelId ? workspace.messages.of(channelId) : nothing, ({ messages }) =>
    messages.findLast(({ authorId, deletedAt, body }) => !deletedAt && body.trim() && !blocked.includes(authorId)),
  );
}
