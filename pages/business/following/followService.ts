import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isDemoDataSource } from '#core/config/dataSourceService.ts';
import { flag, id, one, optional, record, wholeNumber } from '#core/values/replyFields.ts';
import { createBusinessCalls } from '../contract/businessCalls.ts';
import { createDemoFollowing } from './demoFollowing.ts';

const following = {
  following: flag,
  publicSummary: optional(record({ schemaVersion: one(1), organizationId: id, followerCount: wholeNumber() })),
};

/** How the signed-in person follows businesses. */
export function createFollowService(backend: Pick<ServiceBackend, 'getClient'>) {
  const { callSignedIn } = createBusinessCalls(backend);
  return {
    read: (organizationId: string) =>
      callSignedIn('get_business_viewer_context_v1', { target_organization_id: organizationId }, following),

    /** The same request counts once, however often it arrives. */
    setFollowing(organizationId: string, isFollowed: boolean, requestId: string) {
      const wish = { target_following: isFollowed, target_request_id: requestId };
      return callSignedIn(
        'set_business_profile_following_v1',
        { target_organization_id: organizationId, ...wish },
        following,
      );
    },
  };
}

export type FollowService = ReturnType<typeof createFollowService>;

export const followService: FollowService = isDemoDataSource
  ? createDemoFollowing()
  : createFollowService(serviceBackend);
