import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { createFollowService, type FollowService } from './followService.ts';

/** The ids of all whom the signed-in person follows. */
export interface FollowedUsers extends ReadableStore<readonly string[]> {
  setFollowed(userId: string, isFollowed: boolean): Promise<ServiceResult>;
  /** Keeps them up to date until the answer is called. */
  start(): () => void;
}

function createFollowedUsers(service: FollowService): FollowedUsers {
  const followed = createStore<readonly string[]>([]);

  async function refresh(): Promise<void> {
    const answer = await service.getFollowing();
    if (answer.ok) followed.set(answer.data);
  }

  return {
    getSnapshot: followed.getSnapshot,
    subscribe: followed.subscribe,
    async setFollowed(userId, isFollowed) {
      const answer = await (isFollowed ? service.followUser(userId) : service.unfollowUser(userId));
      if (answer.ok) await refresh();
      return answer;
    },
    start() {
      void refresh();
      return service.subscribeToFollowing(refresh);
    },
  };
}

export const followedUsers = kept('followedUsers', shell =>
  createFollowedUsers(createFollowService(shell, serviceBackend)),
);
