import type { FollowService } from './followService.ts';

/** Businesses of the demo have few followers, and the person whenever they like. */
export function createDemoFollowing(): FollowService {
  const followed = new Set<string>();
  const tell = (organizationId: string): ReturnType<FollowService['read']> => {
    const following = followed.has(organizationId);
    const publicSummary = { schemaVersion: 1 as const, organizationId, followerCount: 17 + Number(following) };
    return Promise.resolve({ ok: true, data: { data: { following, publicSummary }, until: Number.MAX_SAFE_INTEGER } });
  };
  return {
    countFollowers: async () => ({ ok: true, data: null }),
    read: tell,
    setFollowing(organizationId, isFollowed) {
      if (isFollowed) followed.add(organizationId);
      else followed.delete(organizationId);
      return tell(organizationId);
    },
  };
}
