import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { createFeedChannelContext } from '../channels/feedChannelContext.ts';
import type { CommunityReader } from '../joined/communityServices.ts';
import { createCommunityService } from './communityService.ts';

/** What the store of communities keeps comes from here. */
export const createCommunityReader = (backend: ServiceBackend & { userId: string }): CommunityReader => ({
  listCommunities: createCommunityService(backend).listCommunities,
  ...createFeedChannelContext(backend),
});
