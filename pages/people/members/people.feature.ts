import { communityStore } from '#communities/joined/communityStore.ts';
import { isDemoDataSource } from '#core/config/dataSourceService.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore } from '#core/state/store.ts';
import { ownProfile } from '#shell/frame/person.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { type ActiveVoiceRoom, activeVoiceRooms, blockedUserIds } from '#shell/navigation/badgeFacts.ts';
import { acquaintances, friendRequests } from '#shell/navigation/navigationServices.ts';
import { friendService } from '../friends/friendService.ts';
import { userBlockingService } from '../relations/userBlockingService.ts';
import { ownProfileStore } from './ownProfileStore.ts';
import { pastMembers } from './pastMembers.ts';
import { listVisibleVoiceRooms, voicePresence } from './visibleVoiceRooms.ts';

const voiceRooms = createStore<readonly ActiveVoiceRoom[]>([]);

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
    provide(activeVoiceRooms, voiceRooms),
  ],
  adds: [add(acquaintances, 10, findFriend), add(acquaintances, 30, findPastMember)],
  start({ use, userId }) {
    userBlockingService.open(userId);
    void userBlockingService.refreshRemoteBlocks();
    const sources = { communities: use(communityStore), voice: use(voicePresence) };
    const rooms = deriveStore(sources, ({ communities, voice }) =>
      listVisibleVoiceRooms(communities, userId, voice, isDemoDataSource),
    );
    const leave = [
      ownProfileStore.follow(userId),
      friendService.follow(userId),
      rooms.subscribe(next => voiceRooms.update(last => (next.length || last.length ? next : last))),
      () => voiceRooms.set([]),
    ];
    return () => {
      for (const end of leave) end();
    };
  },
};

function findFriend(userId: string): WorkspaceMember | undefined {
  const friend = friendService.getSnapshot().friends.find(one => one.userId === userId);
  return friend && { ...friend, avatarSeed: userId, roleId: '' };
}

function findPastMember(userId: string): WorkspaceMember | undefined {
  return pastMembers.getSnapshot().get(userId) ?? undefined;
}
