import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { communityAside, communitySide } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { createCommunityDialog } from '#shell/navigation/navigationServices.ts';
import { view } from '#shell/navigation/view.ts';
import { membersVisibility } from '#shell/notices/deviceChoices.ts';
import { createChannelDialog, editChannelDialog } from './channels/channelDialogs.ts';
import { createCommunityReader } from './community/communityReader.ts';
import { CommunityWorkspaceFrame } from './frame/CommunityWorkspaceFrame.tsx';
import { communityReader, countSinceRead } from './joined/communityServices.ts';
import { communityStore } from './joined/communityStore.ts';
import { isWrittenChannelOpen } from './joined/openChannelKind.ts';
import { channelDialog, newChannelDialog } from './menus/menuServices.ts';
import { communityUnread } from './unread/communityUnread.ts';
import { ownCountSinceRead } from './unread/countSinceRead.ts';
import { unreadMarks } from './unread/unreadMarks.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    communityHub: object;
    communityHome: { readonly communityId: string };
    discovery: { readonly query?: string };
  }
}

export const feature: Feature = {
  name: 'communities',
  shows: [
    view('communityHub', {
      load: async () => (await import('./surfaces/CommunityHubHost.tsx')).CommunityHubHost,
      frame: CommunityWorkspaceFrame,
      route: ['/communities'],
      entry: {
        key: 'communities',
        order: 30,
        icon: 'users',
        section: 'primary',
        badge: ({ use }) => deriveStore({ unread: use(communityUnread) }, ({ unread }) => unread.communityUnread),
      },
    }),
    view('communityHome', {
      load: async () => (await import('./surfaces/CommunityHomeHost.tsx')).CommunityHomeHost,
      frame: CommunityWorkspaceFrame,
      address: ({ communityId }) => `/community/${communityId}`,
      within: 'communities',
    }),
    view('discovery', {
      load: async () => (await import('./discovery/DiscoveryHost.tsx')).DiscoveryHost,
      route: ['/discover', 'query'],
      entry: { key: 'discover', order: 40, icon: 'compass', section: 'primary', flag: 'enableDiscovery' },
    }),
  ],
  keeps: [communityStore, unreadMarks],
  provides: [
    provide(
      communityReader,
      kept('communityReader', ({ userId }) => createCommunityReader({ ...serviceBackend, userId })),
    ),
    provide(countSinceRead, ownCountSinceRead),
    provide(channelDialog, editChannelDialog),
    provide(newChannelDialog, createChannelDialog),
    provide(
      createCommunityDialog,
      async () => (await import('./creation/CreateCommunityHost.tsx')).CreateCommunityHost,
    ),
  ],
  adds: [
    add(communitySide, 10, {
      name: 'channels',
      load: async () => (await import('./sidebar/CommunitySidebarHost.tsx')).CommunitySidebarHost,
    }),
    add(communityAside, 10, {
      name: 'members',
      load: async () => (await import('./members/MemberSidebarHost.tsx')).MemberSidebarHost,
      when: kept('isMemberListOpen', ({ use }) =>
        deriveStore(
          { isChosen: membersVisibility, isWritten: use(isWrittenChannelOpen) },
          ({ isChosen, isWritten }) => isChosen && isWritten,
        ),
      ),
    }),
  ],
};
