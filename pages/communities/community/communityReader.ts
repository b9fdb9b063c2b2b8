import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { createFeedChannelContext } from '../channels/feedChannelContext.ts';
import type { CommunityReader } from '../joined/communityServices.ts';
import { createCommunityService } from './communityService.ts';

/** What the shell keeps of the communities comes from here. */
export const createCommunityReader = (backend: ServiceBackend): CommunityReader => ({
  listCommunities: createCommunityService(backend).listCommunities,
  ...createFeedChannelContext(backend),
});
