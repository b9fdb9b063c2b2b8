import { useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { communityAside, communityMain, communitySide } from '#shell/frame/framePlaces.ts';
import { preloadLater } from '#shell/kernel/Lazy.tsx';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { activeVoiceRooms } from '#shell/navigation/badgeFacts.ts';
import { createCommunityDialog } from '#shell/navigation/navigationServices.ts';
import { eventUpcoming } from '../events/eventUpcoming.ts';
import { communityStore } from '../joined/communityStore.ts';
import { joinWithInviteDialog } from '../menus/menuServices.ts';
import { openCommunity } from '../opening/openCommunity.ts';
import { communityUnread } from '../unread/communityUnread.ts';
import { CommunityHub } from './CommunityHub.tsx';
import { liveCommunities } from './liveCommunities.ts';

const nowhere: ReadonlySet<string> = new Set();

/** Gives the page of one's communities what the shell holds. */
export function CommunityHubHost() {
  const shell = useShell();
  const { navigation, dialogs, features, use, userId } = shell;
  const communities = useStoreValue(use(communityStore));
  const status = useStoreValue(use(communityStore).listStatus);
  const profile = useStoreValue(use(ownProfileStore));
  const { communityUnreadById } = useStoreValue(use(communityUnread));
  const upcomingEvents = useStoreValue(use(eventUpcoming));
  const live = useStoreValue(use(liveCommunities));
  const rooms = useStoreValue(use(activeVoiceRooms)).filter(room => room.participantCount > 0);
  const isHome = useShellValue(
    shell => shell.navigation,
    ({ view }) => view === 'mentionFeed',
  );
  const creation = use(createCommunityDialog);
  const invitation = use(joinWithInviteDialog);
  // Otherwise the first conversation that people open would fill the window, and then make room for them.
  useEffect(
    () =>
      preloadLater(
        [communitySide, communityMain, communityAside]
          .flatMap(place => features.entriesOf(place))
          .map(({ load }) => load),
      ),
    [features],
  );
  return (
    <CommunityHub
      isHome={isHome}
      communities={communities}
      userId={userId}
      displayName={profile?.displayName}
      status={status === 'idle' ? 'loading' : status}
      isActivityKnown={
        live !== undefined &&
        communities.every(one => one.structureStatus === 'ready' || one.structureStatus === 'failed')
      }
      unreadById={communityUnreadById}
      live={live ?? nowhere}
      talking={new Set(rooms.map(room => room.communityId))}
      upcomingEvents={upcomingEvents}
      onOpen={id => void openCommunity(shell, id)}
      onDiscover={query => void navigation.open(query ? { view: 'discovery', query } : 'discovery')}
      onCreate={() => creation && void dialogs.open(creation, {})}
      onUseInvitation={() => invitation && void dialogs.open(invitation, {})}
      onReload={() => void use(communityStore).reloadCommunities()}
    />
  );
}
