import { expect, test } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import { createSampleCenter, sampleNotification } from '#notifications/inbox/sampleNotifications.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { noFriends } from '../relations/friendState.ts';
import { partedPeople } from '../relations/partedPeople.ts';
import { suggestFriends } from './suggestFriends.ts';

const suggestion = (userId: string, mutualCommunityCount: number) => ({
  userId,
  displayName: userId,
  username: userId,
  mutualCommunityCount,
  followedByCurrentUser: false,
});
const wrote = (actorId: string) => sampleNotification({ id: actorId, category: 'mention', actorId });

test('whoever talks with somebody is suggested before those who only share more places, and nobody who was sent away', () => {
  const members = ['linus', 'grace', 'ada', 'ben', 'stranger'].map(id => sampleMember(id));
  const provides = [
    standIn(communityStore, createStore([sampleCommunity({ members })])),
    provide(notificationCenter, createSampleCenter(wrote('grace'), wrote('ben'), wrote('ada'), wrote('nobody here'))),
  ];
  const shell = createShell({ features: [{ name: 'neighbours', provides }], userId: 'linus', report: () => {} });
  const [friend] = [{ ...suggestion('ada', 1), id: 'ada', status: 'online', statusText: '' } as const];
  const state = { ...noFriends, friends: [friend], suggestions: [suggestion('quiet', 1), suggestion('ben', 1)] };
  const suggested = () => suggestFriends(shell, state).map(({ userId }) => userId);
  // Grace has mentioned Linus as well, but the backend doesn't suggest her: she may have blocked him.
  expect(suggested()).toEqual(['ben', 'quiet']);
  shell.use(partedPeople).set('ben', true);
  expect(suggested()).toEqual(['quiet']);
});
