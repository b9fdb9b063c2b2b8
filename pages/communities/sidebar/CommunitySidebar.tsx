import { type ComponentProps, type KeyboardEvent, type ReactNode, useState } from 'react';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { PathItem } from '#ui/layout/PathItem.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Panel } from '#ui/layout/Sheet.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { communityDiscoveryCopy } from '../copy/communityDiscoveryCopy.ts';
import { listWorkspaceChannels } from '../joined/workspaceChannels.ts';
import { useVisitorLine } from '../membership/useVisitorLine.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { type CommunityAccess, canManageCommunityChannels } from '../rules/communityPermissions.ts';
import { CommunityHeader } from './CommunityHeader.tsx';
import { channelListFoot } from './channelListFoot.ts';
import { ChannelCategoryGroup } from './list/ChannelCategoryGroup.tsx';
import { filterCategories, isClosedAtFirst } from './list/channelFilter.ts';
import { EmptyChannels } from './list/EmptyChannels.tsx';
import { findFirstSeen } from './list/findFirstSeen.ts';
import { UserMiniCard } from './UserMiniCard.tsx';
import './CommunitySidebar.css';

type Group = ComponentProps<typeof ChannelCategoryGroup>;

interface CommunitySidebarProps extends Omit<ComponentProps<typeof UserMiniCard>, 'member'> {
  community: WorkspaceCommunity;
  access: CommunityAccess;
  /** Visitors are none. */
  currentUser: WorkspaceMember | undefined;
  activeChannelId: string;
  voiceRooms: Group['voiceRooms'];
  onSelectChannel: Group['onSelect'];
  onChannelContextMenu: Group['onContextMenu'];
  /** Without a category the dialog finds a place for the channel. */
  onCreateChannel(categoryId?: string): void;
  onMoveChannel: Group['onMoveChannel'];
  onBringChannel: Group['onBringChannel'];
  onBringCategory: Group['onBringCategory'];
  onCategoryContextMenu: Group['onCategoryContextMenu'];
  onCreateCategory(name: string): void;
  /** Missing where nobody can join. */
  onJoin?: (() => void) | undefined;
  onJoinWithInvite?: (() => void) | undefined;
  /** Opens what the community offers this person. */
  onOpenPanel(): void;
  onContextMenu: ComponentProps<typeof CommunityHeader>['onContextMenu'];
  /** Missing for visitors. */
  onOpenCommunityHome?: (() => void) | undefined;
  onReloadChannels(): void;
}

/** The channels of the open community. */
export function CommunitySidebar(props: CommunitySidebarProps) {
  const { community, access, activeChannelId, voiceRooms } = props;
  const { structureStatus = 'loading' } = community;
  const { t, locale } = useTranslation('feed');
  const { t: tCommunity } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const visitorLine = useVisitorLine(community, access);
  const [search, setSearch] = useState('');
  const [closed, setClosed] = useState<Readonly<Record<string, boolean>>>({});
  const isSearching = search.trim() !== '';
  const canManage = canManageCommunityChannels(access);
  // Before the categories are known, the dialog would offer none.
  const canCreate = canManage && (community.categories.length > 0 || structureStatus === 'ready');
  const isVoice = listWorkspaceChannels(community).some(({ id, type }) => id === activeChannelId && type === 'voice');
  const categories = filterCategories(community.categories, { access, search });

  /** Into the first channel that was found, where the person writes on. */
  function openFound(event: KeyboardEvent<HTMLInputElement>) {
    const [first] = listWorkspaceChannels({ categories });
    if (event.key !== 'Enter' || !isSearching || !first) return;
    event.preventDefault();
    event.currentTarget.blur();
    setSearch('');
    props.onSelectChannel(first);
  }

  function renderList(): ReactNode {
    if (!community.categories.length) {
      if (structureStatus === 'loading') return <Skeleton rows={8} />;
      if (structureStatus === 'failed') return <ErrorRetryCard onRetry={props.onReloadChannels} />;
    }
    if (!categories.length) {
      return (
        <EmptyChannels
          communityId={community.id}
          access={access}
          isSearching={isSearching}
          onCreateCategory={props.onCreateCategory}
          onJoin={props.onJoin}
          onJoinWithInvite={props.onJoinWithInvite}
          onOpenPanel={props.onOpenPanel}
          onReload={props.onReloadChannels}
        />
      );
    }
    const listed = categories.map(category => {
      const key = `${community.id}:${category.id}`;
      const isClosed = closed[key] ?? isClosedAtFirst(category, activeChannelId);
      return { category, isOpen: isSearching || !isClosed, toggle: () => setClosed({ ...closed, [key]: !isClosed }) };
    });
    const firstSeen = findFirstSeen(listed, activeChannelId, window.innerHeight);
    return listed.map(({ category, isOpen, toggle }) => (
      <ChannelCategoryGroup
        key={category.id}
        communityId={community.id}
        category={category}
        roles={community.roles}
        isOpen={isOpen}
        isSeenFirst={firstSeen.has(category.id)}
        activeChannelId={activeChannelId}
        voiceRooms={voiceRooms}
        onToggle={toggle}
        onSelect={props.onSelectChannel}
        onContextMenu={props.onChannelContextMenu}
        canCreateChannel={canManage}
        showReorderControls={canManage && !isSearching}
        onCreateChannel={props.onCreateChannel}
        onMoveChannel={props.onMoveChannel}
        onBringChannel={props.onBringChannel}
        onBringCategory={props.onBringCategory}
        onCategoryContextMenu={props.onCategoryContextMenu}
      />
    ));
  }
  return (
    <Panel label={community.name} className="communities-sidebar">
      <CommunityHeader
        community={community}
        access={access}
        onOpenPanel={props.onOpenPanel}
        onContextMenu={props.onContextMenu}
      />
      <div className="communities-find">
        <SearchInput
          placeholder={t('prototype.searchChannels')}
          value={search}
          onChange={setSearch}
          onKeyDown={openFound}
        />
        {canCreate && (
          <IconButton icon="plus" label={tCommunity('channel.create.action')} onClick={() => props.onCreateChannel()} />
        )}
      </div>
      <PathNav label={tCommon('communityAdmin.channels')} next={isVoice ? 'stage' : 'page'}>
        <ScrollArea overlay>
          {props.onOpenCommunityHome && (
            <PathItem icon="home" className="communities-overview" onClick={props.onOpenCommunityHome}>
              {communityDiscoveryCopy(locale).overview}
            </PathItem>
          )}
          {access.isVisitor && categories.length > 0 && <Notice className="communities-visitor">{visitorLine}</Notice>}
          {renderList()}
        </ScrollArea>
      </PathNav>
      <SlotPlace slot={channelListFoot} props={{}} />
      {props.currentUser && <UserMiniCard member={props.currentUser} onOpenSoundSettings={props.onOpenSoundSettings} />}
    </Panel>
  );
}
