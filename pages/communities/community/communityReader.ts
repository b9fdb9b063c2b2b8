import type { CommunityReader } from '#shell/communities/communityServices.ts';
import type { CommunityBackend } from '../backend/communityBackend.ts';
import { createFeedChannelContext } from '../channels/feedChannelContext.ts';
import { createCommunityService } from './communityService.ts';

/** What the shell keeps of the communities comes from here. */
export const createCommunityReader = (backend: CommunityBackend): CommunityReader => ({
  listCommunities: createCommunityService(backend).listCommunities,
  ...createFeedChannelContext(backend),
});
