import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { flag, id, one, optional, record, wholeNumber } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { createBusinessCalls } from '../contract/businessCalls.ts';

const summary = optional(record({ schemaVersion: one(1), organizationId: id, followerCount: wholeNumber() }));
const following = { following: flag, publicSummary: summary };
const unreadable = failure('INVALID_RESPONSE', 'The number of followers is about another business.');

/** Who follows businesses: how many, and whether the signed-in person does. */
export function createBusinessFollowService(backend: Pick<ServiceBackend, 'getClient'>) {
  const { callSignedIn } = createBusinessCalls(backend);
  return {
    /** Everybody may know it. Null where nobody counts. */
    async getPublicSummary(organizationId: string): Promise<ServiceResult<number | null>> {
      const answer = await ask(
        backend.getClient,
        client => client.rpc('get_public_business_social_summary_v1', { target_organization_id: organizationId }),
        unreadable,
        (reply: unknown) => ({ found: readReply(summary, reply) }),
      );
      if (!answer.ok) return answer;
      const { found } = answer.data;
      if (found === null) return { ok: true, data: null };
      return found?.organizationId === organizationId ? { ok: true, data: found.followerCount } : unreadable;
    },

    getViewerContext: (organizationId: string) =>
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

export type BusinessFollowService = ReturnType<typeof createBusinessFollowService>;

export const businessFollowService: BusinessFollowService = createBusinessFollowService(serviceBackend);
