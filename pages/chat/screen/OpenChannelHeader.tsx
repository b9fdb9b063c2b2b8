import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { CommunityAccess } from '#communities/rules/communityAccess.ts';
import { useOffered } from '#core/flags/useOffered.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useMemberSidebarVisibility } from '#shell/notices/deviceChoices.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { communityMessagingCopy } from '../copy/communityMessagingCopy.ts';
import { savedMessageService } from '../saved/savedMessageService.ts';
import { ChannelHeader } from './header/ChannelHeader.tsx';
import { useChannelTools } from './useChannelTools.ts';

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
  const { use, navigation } = useShell();
  const locale = useLocale();
  const { membersVisible, showMembers, toggleMembersVisible } = useMemberSidebarVisibility();
  const savedCount = useStoreValue(
    use(savedMessageService).cache,
    saved => saved?.filter(item => item.channelId === channel.id).length,
  );
  const hasSaved = useOffered('enableSavedMessages');
  const policy = use(notificationPolicyStateService);
  const isMuted = useStoreValue(policy, ({ mutedChannelIds }) => mutedChannelIds.includes(channel.id));
  const { onOpenTopic, onOpenInvite } = useChannelTools(community, channel, access);

  function toggleMembers() {
    if (!isAsideTaken) return toggleMembersVisible();
    onFreeAside();
    showMembers();
  }
  function toggleNotifications() {
    policy.setChannelMuted(channel.id, !isMuted);
    pushToast(communityMessagingCopy(locale, isMuted ? 'channelUnmuted' : 'channelMuted'), 'success');
  }
  return (
    <ChannelHeader
      channel={channel}
      membersVisible={membersVisible && !isAsideTaken}
      memberCount={community.memberRosterCoverage === 'partial' ? undefined : community.members.length}
      savedInChannelCount={savedCount}
      searchOpen={searchQuery !== undefined}
      searchQuery={searchQuery ?? ''}
      notificationsMuted={isMuted}
      onToggleMembers={toggleMembers}
      onSearchOpen={channel.type === 'forum' ? undefined : () => onSearch(searchQuery === undefined ? '' : undefined)}
      onSearchChange={onSearch}
      onEditTopic={onOpenTopic}
      onOpenInvite={onOpenInvite}
      onOpenSavedMessages={hasSaved ? () => void navigation.open('savedMessages') : undefined}
      onOpenMentionFeed={() => void navigation.open('mentionFeed')}
      onToggleNotifications={toggleNotifications}
    />
  );
}
