import { type DemoPerson, demoPeople } from '#core/demo/mockMembers.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { FriendService } from '../friendService.ts';
import { type FriendPerson, type FriendRecord, type FriendState, leaveOut } from '../friendState.ts';

const toPerson = ({ userId, displayName, username }: DemoPerson): FriendPerson => ({ userId, displayName, username });
const toFriend = (person: FriendPerson, changes: Partial<FriendRecord> = {}): FriendRecord => ({
  ...person,
  id: `demo-friend-${person.userId}`,
  status: 'online',
  statusText: 'Connected in the local demo',
  mutualCommunityCount: 1,
  ...changes,
});

const { ines, tom, selin, joost } = demoPeople;
const beginning: FriendState = {
  friends: [ines, tom].map(person => toFriend(toPerson(person), person)),
  requests: [
    {
      ...toPerson(selin),
      id: 'demo-friend-request-selin',
      direction: 'incoming',
      status: 'pending',
      createdAt: new Date().toISOString(),
    },
  ],
  suggestions: [{ ...toPerson(joost), mutualCommunityCount: 1, followedByCurrentUser: false }],
  reading: 'there',
  outdated: [],
};

const gone = failure('NOT_FOUND', 'This friend request is no longer pending.');

/** The friends of the demo data. They last as long as the page. */
export function createDemoFriendService(blockedUserIds: ReadableStore<readonly string[]>): FriendService {
  const known = createStore(beginning);
  const state = deriveStore({ known, blockedUserIds }, parts => leaveOut(parts.known, parts.blockedUserIds));
  const change = (changes: Partial<FriendState>): ServiceResult => {
    known.update(last => ({ ...last, ...changes }));
    return { ok: true, data: undefined };
  };

  function close(requestId: string, direction: 'incoming' | 'outgoing', befriend = false): ServiceResult {
    const { friends, requests } = known.getSnapshot();
    const request = requests.find(one => one.id === requestId && one.direction === direction);
    if (!request) return gone;
    const { userId, displayName, username } = request;
    return change({
      requests: requests.filter(one => one !== request),
      ...(befriend && { friends: [...friends, toFriend({ userId, displayName, username })] }),
    });
  }

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,
    start: () => () => {},
    refresh: async () => ({ ok: true, data: state.getSnapshot() }),
    async sendFriendRequest(userId) {
      const { friends, requests, suggestions } = known.getSnapshot();
      const target = userId.trim();
      const isTarget = (one: FriendPerson) => one.userId === target;
      if (!target) return failure('INVALID_INPUT', 'Choose a user before sending a friend request.');
      if (friends.some(isTarget)) return failure('ALREADY_FRIENDS', 'You are already friends.');
      if (requests.some(isTarget)) return failure('DUPLICATE_REQUEST', 'A friend request is already pending.');
      const person = suggestions.find(isTarget);
      if (!person) return failure('NOT_FOUND', 'That demo profile is unavailable.');
      const id = `demo-friend-request-${Date.now().toString(36)}`;
      const sent = { direction: 'outgoing', status: 'pending', createdAt: new Date().toISOString() } as const;
      return change({ requests: [...requests, { ...person, ...sent, id }] });
    },
    acceptFriendRequest: async requestId => close(requestId, 'incoming', true),
    declineFriendRequest: async requestId => close(requestId, 'incoming'),
    cancelFriendRequest: async requestId => close(requestId, 'outgoing'),
    async removeFriend(userId) {
      const { friends } = known.getSnapshot();
      const others = friends.filter(friend => friend.userId !== userId);
      if (others.length === friends.length) {
        return failure('NOT_FOUND', 'You are no longer connected with this user.');
      }
      return change({ friends: others });
    },
  };
}
