import type { WorkspaceMember } from '#communities/records/workspaceCommunity.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { ownProfile } from '../frame/person.ts';
import type { Feature } from '../kernel/feature.ts';
import { provide } from '../kernel/service.ts';
import { add } from '../kernel/slot.ts';
import { blockedUserIds } from '../navigation/badgeFacts.ts';
import { acquaintances, friendRequests } from '../navigation/navigationServices.ts';
import { friendService } from './friendService.ts';
import { ownProfileStore } from './ownProfileStore.ts';
import { userBlockingService } from './userBlockingService.ts';

export const feature: Feature = {
  name: 'people',
  provides: [
    provide(friendRequests, {
      ...deriveStore({ state: friendService }, ({ state }) => state.requests),
      answer: (requestId, answer) =>
        answer === 'accept'
          ? friendService.acceptFriendRequest(requestId)
          : friendService.declineFriendRequest(requestId),
    }),
    provide(ownProfile, ownProfileStore),
    provide(blockedUserIds, userBlockingService.blockedUserIds),
  ],
  adds: [add(acquaintances, 10, findFriend)],
  start(_, userId) {
    userBlockingService.open(userId);
    void userBlockingService.refreshRemoteBlocks();
    const leave = [ownProfileStore.follow(userId), friendService.follow(userId)];
    return () => {
      for (const end of leave) end();
    };
  },
};

function findFriend(userId: string): WorkspaceMember | undefined {
  const friend = friendService.getSnapshot().friends.find(one => one.userId === userId);
  return friend && { ...friend, avatarSeed: userId, roleId: '' };
}
