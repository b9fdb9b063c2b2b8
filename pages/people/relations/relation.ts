import { deriveStore } from '#core/state/deriveStore.ts';
import { kept } from '#shell/kernel/kept.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { Shell } from '#shell/kernel/shell.ts';
import { followedUsers } from './followedUsers.ts';
import { friendService } from './friendService.ts';
import { userBlockingService } from './userBlockingService.ts';

/** How the signed-in person stands to somebody else. */
export interface Relation {
  readonly friendship: 'none' | 'incoming' | 'outgoing' | 'friends';
  /** Of the friend request that waits for an answer. */
  readonly requestId: string;
  readonly isFollowed: boolean;
  readonly isBlocked: boolean;
}

const relations = kept('relations', ({ use }) =>
  deriveStore(
    { state: use(friendService), followed: use(followedUsers), blocked: use(userBlockingService).blockedUserIds },
    ({ state: { friends, requests }, followed, blocked }) =>
      (userId: string): Relation => {
        const request = requests.find(one => one.userId === userId);
        const isFriend = friends.some(friend => friend.userId === userId);
        return {
          friendship: isFriend ? 'friends' : (request?.direction ?? 'none'),
          requestId: request?.id ?? '',
          isFollowed: followed.includes(userId),
          isBlocked: blocked.includes(userId),
        };
      },
  ),
);

export const relationTo = ({ use }: Shell, userId: string): Relation => use(relations).getSnapshot()(userId);

export const useRelation = (userId: string): Relation =>
  useShellValue(
    shell => shell.use(relations),
    relationOf => relationOf(userId),
  );
