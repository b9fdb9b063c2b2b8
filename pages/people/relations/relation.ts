import { deriveStore } from '#core/state/deriveStore.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { friendService } from '../friends/friendService.ts';
import { followedUsers } from './followedUsers.ts';
import { userBlockingService } from './userBlockingService.ts';

/** How the signed-in person stands to somebody else. */
export interface Relation {
  readonly friendship: 'none' | 'incoming' | 'outgoing' | 'friends';
  /** Of the friend request that waits for an answer. */
  readonly requestId: string;
  readonly isFollowed: boolean;
  readonly isBlocked: boolean;
}

const relations = deriveStore(
  { friends: friendService, followed: followedUsers, blocked: userBlockingService.blockedUserIds },
  ({ friends: { friends, requests }, followed, blocked }) =>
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
);

export const relationTo = (userId: string): Relation => relations.getSnapshot()(userId);

export const useRelation = (userId: string): Relation => useStoreValue(relations, relationOf => relationOf(userId));
