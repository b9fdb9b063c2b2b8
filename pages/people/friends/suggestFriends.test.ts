import { expect, test } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { done } from '#core/values/serviceResult.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import { createSampleCenter, sampleNotification } from '#notifications/inbox/sampleNotifications.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { friendRequests } from '../relations/friendRequests.ts';
import { friendService } from '../relations/friendService.ts';
import { type FriendRequestRecord, noFriends } from '../relations/friendState.ts';
import { suggestFriends } from './suggestFriends.ts';

const suggestion = (userId: string, mutualCommunityCount: number) => ({
  userId,
  displayName: userId,
  username: userId,
  mutualCommunityCount,
  followedByCurrentUser: false,
});
const wrote = (actorId: string) => sampleNotification({ id: actorId, category: 'mention', actorId });

test('whoever talks with somebody is suggested before those who only share more places, and nobody who was sent away', async () => {
  const members = ['linus', 'grace', 'ada', 'ben', 'stranger'].map(id => sampleMember(id));
  const requests = [{ id: 'of ben', userId: 'ben' } as FriendRequestRecord];
  const provides = [
    standIn(friendService, { ...createStore({ ...noFriends, requests }), declineFriendRequest: async () => done }),
    standIn(communityStore, createStore([sampleCommunity({ members })])),
    provide(notificationCenter, createSampleCenter(wrote('grace'), wrote('ben'), wrote('ada'), wrote('nobody here'))),
  ];
  const shell = createShell({ features: [{ name: 'neighbours', provides }], userId: 'linus', report: () => {} });
  const [friend] = [{ ...suggestion('ada', 1), id: 'ada', status: 'online', statusText: '' } as const];
  const state = { ...noFriends, friends: [friend], suggestions: [suggestion('quiet', 1), suggestion('ben', 1)] };
  const suggested = () => suggestFriends(shell, state).map(({ userId }) => userId);
  // Grace has mentioned Linus as well, but the backend doesn't suggest her: she may have blocked him.
  expect(suggested()).toEqual(['ben', 'quiet']);
  await shell.use(friendRequests).answer('of ben', 'decline');
  expect(suggested()).toEqual(['quiet']);
});
