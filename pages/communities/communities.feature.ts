import { communityReader } from '#shell/communities/communityServices.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { communityBackend } from './backend/communityBackend.ts';
import { createFeedChannelContext } from './channels/feedChannelContext.ts';
import { communityService } from './community/communityService.ts';

export const feature: Feature = {
  name: 'communities',
  provides: [
    provide(communityReader, {
      listCommunities: communityService.listCommunities,
      ...createFeedChannelContext(communityBackend),
    }),
  ],
};
