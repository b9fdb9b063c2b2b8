import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { untilHeard } from '#core/network/untilHeard.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { createFollowService, type FollowService } from './followService.ts';

/** The ids of all whom the signed-in person follows. */
export interface FollowedUsers extends ReadableStore<readonly string[]> {
  setFollowed(userId: string, isFollowed: boolean): Promise<ServiceResult>;
  /** Keeps them up to date until the answer is called. */
  start(): () => void;
}

export function createFollowedUsers(signIn: Pick<Shell, 'hasEnded'>, service: FollowService): FollowedUsers {
  const followed = createStore<readonly string[]>([]);
  let readings = 0;

  /** Of several readings only the last knows of everything that was changed. */
  async function refresh(): Promise<void> {
    readings += 1;
    const own = readings;
    const isLast = () => own === readings;
    const answer = await untilHeard(signIn, service.getFollowing, isLast);
    if (answer.ok && isLast()) followed.set(answer.data);
  }

  return {
    getSnapshot: followed.getSnapshot,
    subscribe: followed.subscribe,
    async setFollowed(userId, isFollowed) {
      const answer = await (isFollowed ? service.followUser(userId) : service.unfollowUser(userId));
      if (!answer.ok) return answer;
      followed.update(ids => [...ids.filter(id => id !== userId), ...(isFollowed ? [userId] : [])]);
      void refresh();
      return answer;
    },
    start() {
      void refresh();
      return service.subscribeToFollowing(refresh);
    },
  };
}

export const followedUsers = kept('followedUsers', shell =>
  createFollowedUsers(shell, createFollowService(shell, serviceBackend)),
);
