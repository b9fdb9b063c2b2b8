import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { communityAside, communitySide, createCommunityDialog } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { membersVisibility } from '#shell/notices/deviceChoices.ts';
import { editChannelDialog } from './channels/channelDialogs.ts';
import { createCommunityReader } from './community/communityReader.ts';
import { communityReader } from './joined/communityServices.ts';
import { communityStore } from './joined/communityStore.ts';
import { channelDialog } from './menus/menuServices.ts';

export const feature: Feature = {
  name: 'communities',
  views: {
    communityHub: async () => (await import('./surfaces/CommunityHubHost.tsx')).CommunityHubHost,
    communityHome: async () => (await import('./surfaces/CommunityHomeHost.tsx')).CommunityHomeHost,
    discovery: async () => (await import('./discovery/DiscoveryHost.tsx')).DiscoveryHost,
  },
  keeps: [communityStore],
  provides: [
    provide(communityReader, createCommunityReader(serviceBackend)),
    provide(channelDialog, editChannelDialog),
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
      when: membersVisibility,
    }),
  ],
};
