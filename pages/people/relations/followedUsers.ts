import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { createFollowService, type FollowService } from './followService.ts';

/** The ids of all whom the signed-in person follows. */
export interface FollowedUsers extends ReadableStore<readonly string[]> {
  setFollowed(userId: string, isFollowed: boolean): ReturnType<FollowService['followUser']>;
  /** Keeps them up to date until the answer is called. */
  start(): () => void;
}

function createFollowedUsers(service: FollowService): FollowedUsers {
  const followed = createStore<readonly string[]>([]);

  async function refresh(): Promise<void> {
    const answer = await service.getFollowing();
    if (answer.ok) followed.set(answer.data);
    else loggingService.logWarn('The followed people could not be read', { message: answer.error });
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
