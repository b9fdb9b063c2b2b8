import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { ownProfile } from '#shell/frame/person.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { add } from '#shell/kernel/slot.ts';
import { activeVoiceRooms, blockedUserIds } from '#shell/navigation/badgeFacts.ts';
import { acquaintances, friendRequests } from '#shell/navigation/navigationServices.ts';
import { friendService } from '../friends/friendService.ts';
import { userBlockingService } from '../relations/userBlockingService.ts';
import { ownProfileStore } from './ownProfileStore.ts';
import { pastMembers } from './pastMembers.ts';
import { visibleVoiceRooms } from './visibleVoiceRooms.ts';

const requestsOfFriends = kept('friendRequests', ({ use }) => {
  const friends = use(friendService);
  return {
    ...deriveStore({ friends }, parts => parts.friends.requests),
    answer: (requestId: string, answer: 'accept' | 'decline') =>
      answer === 'accept' ? friends.acceptFriendRequest(requestId) : friends.declineFriendRequest(requestId),
  };
});

export const feature: Feature = {
  name: 'people',
  keeps: [ownProfileStore, friendService, userBlockingService],
  provides: [
    provide(friendRequests, requestsOfFriends),
    provide(ownProfile, ownProfileStore),
    provide(
      blockedUserIds,
      kept('blockedUserIds', ({ use }) => use(userBlockingService).blockedUserIds),
    ),
    provide(activeVoiceRooms, visibleVoiceRooms),
  ],
  adds: [add(acquaintances, 10, findFriend), add(acquaintances, 30, findPastMember)],
};

function findFriend(userId: string, { use }: Shell): WorkspaceMember | undefined {
  const { friends } = use(friendService).getSnapshot();
  const friend = friends.find(one => one.userId === userId);
  return friend && { ...friend, avatarSeed: userId, roleId: '' };
}

function findPastMember(userId: string, { use }: Shell): WorkspaceMember | undefined {
  return use(pastMembers).getSnapshot().get(userId) ?? undefined;
}
