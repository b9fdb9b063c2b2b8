import { loggingService } from '#core/logging/loggingService.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { type FollowService, followService } from './followService.ts';

/** The ids of all whom the signed-in person follows. */
export interface FollowedUsers extends ReadableStore<readonly string[]> {
  setFollowed(userId: string, isFollowed: boolean): ReturnType<FollowService['followUser']>;
  /** Keeps them up to date until the answer is called, which forgets them. */
  keep(userId: string): () => void;
}

function createFollowedUsers(service: FollowService): FollowedUsers {
  const followed = createStore<readonly string[]>([]);
  let run = {};

  async function refresh(): Promise<void> {
    const own = run;
    const answer = await service.getFollowing();
    // Another person may have signed in meanwhile.
    if (own !== run) return;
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
    keep(userId) {
      run = {};
      void refresh();
      const leave = service.subscribeToFollowing(userId, refresh);
      return () => {
        run = {};
        leave();
        followed.set([]);
      };
    },
  };
}

export const followedUsers = createFollowedUsers(followService);
