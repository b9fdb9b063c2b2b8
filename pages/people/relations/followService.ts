import { ask } from '#core/backend/ask.ts';
import { readAllRows } from '#core/backend/bulkReads.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { followRows } from '#core/realtime/followRows.ts';
import { failure, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';

export interface FollowService {
  followUser(userId: string): Promise<ServiceResult>;
  unfollowUser(userId: string): Promise<ServiceResult>;
  /** The ids of all whom the person follows, and of all who follow the person. */
  getFollowing(): Promise<ServiceResult<readonly string[]>>;
  getFollowers(): Promise<ServiceResult<readonly string[]>>;
  /** Also tells when the connection is back: what happened meanwhile has to be read. */
  subscribeToFollowing(onChange: () => void): () => void;
}

const refusals = {
  nobody: failure('INVALID_INPUT', 'User ID is required.'),
  oneself: failure('INVALID_INPUT', 'Sign in and choose another user.'),
  follow: failure('FOLLOW_FAILED', 'Could not follow this user.'),
  unfollow: failure('UNFOLLOW_FAILED', 'Could not unfollow this user.'),
  // Is asked again like a lost connection, or nobody would count as followed for as long as the window is open.
  following: failure('NETWORK', 'Could not load following.'),
  followers: failure('FOLLOWERS_FAILED', 'Could not load followers.'),
};

type Column = 'followed_id' | 'follower_id';

export function createFollowService(
  { userId: ownId }: Pick<Shell, 'userId'>,
  { getClient }: Pick<ServiceBackend, 'getClient'>,
): FollowService {
  const list = (wanted: Column, given: Column, failed: ServiceFailure): Promise<ServiceResult<readonly string[]>> =>
    ask(
      getClient,
      client =>
        readAllRows<Record<Column, string>>((from, to) =>
          client.from('user_follows').select('follower_id, followed_id').eq(given, ownId).order(wanted).range(from, to),
        ),
      failed,
      rows => rows.map(row => row[wanted]),
    );

  return {
    async followUser(userId) {
      if (!userId.trim()) return refusals.nobody;
      if (userId === ownId) return refusals.oneself;
      return ask(getClient, client => client.rpc('follow_user', { target_user_id: userId }), refusals.follow);
    },

    async unfollowUser(userId) {
      if (!userId.trim()) return refusals.nobody;
      return ask(getClient, client => client.rpc('unfollow_user', { target_user_id: userId }), refusals.unfollow);
    },

    getFollowing: async () => list('followed_id', 'follower_id', refusals.following),
    getFollowers: async () => list('follower_id', 'followed_id', refusals.followers),

    subscribeToFollowing(onChange) {
      const rows = { table: 'user_follows', column: 'follower_id', id: ownId, topic: 'following' };
      return followRows(getClient(), rows, () => onChange());
    },
  };
}
