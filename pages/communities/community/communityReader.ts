import { noBackend, type ServiceBackend } from '#core/backend/serviceBackend.ts';
import { reportedFailure } from '../backend/reportedFailure.ts';
import { createFeedChannelContext } from '../channels/feedChannelContext.ts';
import type { CommunityReader } from '../joined/communityServices.ts';
import { listAllCurrentUserCommunities } from './communityListQuery.ts';

/** What the store of communities keeps comes from here. */
export const createCommunityReader = (backend: ServiceBackend & { userId: string }): CommunityReader => ({
  async listCommunities() {
    const client = backend.getClient();
    if (!client) return noBackend();
    const { data, error } = await listAllCurrentUserCommunities(client);
    return data ? { ok: true, data } : reportedFailure('COMMUNITY_LIST_FAILED', 'Could not load communities.', error);
  },
  ...createFeedChannelContext(backend),
});
