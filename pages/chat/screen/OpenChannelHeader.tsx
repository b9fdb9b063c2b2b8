import { listChannelMenu } from '#communities/channels/channelMenu.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { isClosedChannel } from '#communities/rules/channelAccess.ts';
import type { CommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useMemberSidebarVisibility } from '#shell/notices/deviceChoices.ts';
import { FollowNewsButton } from '../announcements/FollowNewsButton.tsx';
import { ChannelHeader } from './header/ChannelHeader.tsx';
import { useChannelTools } from './parts/useChannelTools.ts';

interface OpenChannelHeaderProps {
  community: WorkspaceCommunity;
  channel: WorkspaceChannel;
  access: CommunityAccess;
  /** Undefined while nobody searches. */
  searchQuery: string | undefined;
  onSearch: (query: string | undefined) => void;
  /** Something else stands where the members would. */
  isAsideTaken: boolean;
  onFreeAside: () => void;
}

/** Gives the header of a channel what it shows and leads to. */
export function OpenChannelHeader(props: OpenChannelHeaderProps) {
  const { community, channel, access, searchQuery, onSearch, isAsideTaken, onFreeAside } = props;
  const shell = useShell();
  const { membersVisible, showMembers, toggleMembersVisible } = useMemberSidebarVisibility();
  const { onOpenTopic } = useChannelTools(community, channel, access);
  // Beside a closed channel stand only those who read there.
  const areAllListed = community.memberRosterCoverage !== 'partial' && !isClosedChannel(channel, community);

  function toggleMembers() {
    if (!isAsideTaken) return toggleMembersVisible();
    onFreeAside();
    showMembers();
  }
  return (
    <ChannelHeader
      channel={channel}
      membersVisible={membersVisible && !isAsideTaken}
      memberCount={areAllListed ? community.members.length : undefined}
      searchOpen={searchQuery !== undefined}
      searchQuery={searchQuery ?? ''}
      onToggleMembers={toggleMembers}
      onSearchOpen={channel.type === 'forum' ? undefined : () => onSearch(searchQuery === undefined ? '' : undefined)}
      onSearchChange={onSearch}
      onEditTopic={onOpenTopic}
      listMenu={() => listChannelMenu(shell, community, channel)}
    >
      {channel.type === 'announcement' && <FollowNewsButton channelId={channel.id} isMember={!access.isVisitor} />}
    </ChannelHeader>
  );
}
