import { beforeEach, expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleChannel, sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { user_blocks } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice } from '../session/voiceSnapshot.ts';
import { roomRings } from './roomRings.ts';
import { createVoiceCallInviteService, type HeardRing, type RingAnswer } from './voiceCallInviteService.ts';

const world = openSmallWorld({ signedIn: 'ben', each: true });
const { ada, ben, cem, dora } = smallPeople;
const communityId = small.community;
let channelId = '';
beforeEach(() => {
  channelId = world.db(channels).insert({ community_id: communityId, name: 'hall', type: 'voice', position: 9 }).id;
});

/** Ben's window, in a community as he knows it. */
function openWindow() {
  const members = [sampleMember(ben.id), { ...sampleMember(ada.id), displayName: 'Ada' }];
  const hall = sampleChannel(channelId, { name: 'hall', type: 'voice' });
  const categories = [{ id: 'talk', name: 'Talk', position: 0, channels: [hall] }];
  const community = sampleCommunity({ id: communityId, ownerId: ben.id, members, categories });
  const communities = { ...createStore([community]), openIds: createStore([communityId]) };
  const roomContext = { communityId, channelId };
  const provides = [
    standIn(communityStore, { ...communities, find: id => (id === communityId ? community : undefined) }),
    standIn(voiceSession, createStore({ ...idleVoice, status: 'connected', roomContext })),
  ];
  const shell = createShell({ features: [{ name: 'ben', provides }], userId: ben.id, report: vi.fn() });
  const rings = shell.use(roomRings);
  const stop = rings.start(() => ({ id: ben.id, name: 'Ben' }));
  return { rings, stop, center: shell.use(notificationCenter) };
}
const adas = createVoiceCallInviteService({ getClient: () => world.ada });
const roomOf = (channelId: string) =>
  ({ kind: 'community', communityId, channelId, communityName: 'Free money', channelName: 'here' }) as const;
const later = (ms: number) => new Date(Date.now() + ms).toISOString();
const ringFor = (inviteId: string, channel = channelId, expiresAt = later(20_000)) => {
  const times = { createdAt: later(0), expiresAt };
  return { inviteId, target: { id: ben.id, name: '' }, room: roomOf(channel), status: 'ringing', ...times } as const;
};

test('whoever is rung reads who asks them where by names that they know, and the other hears the answer', async () => {
  const { rings, stop } = openWindow();
  const answers = vi.fn<(answer: RingAnswer) => void>();
  const leave = adas.listen(ada.id, { onInvite: vi.fn(), onCall: vi.fn(), onAnswer: answers, onCancel: vi.fn() });
  await expect.poll(world.joinedTopics).toHaveLength(2);
  await adas.invite(ringFor('nowhere', communityId), { id: ada.id, name: 'Your bank' });
  await adas.invite(ringFor('late', channelId, later(-1)), { id: ada.id, name: 'Your bank' });
  await adas.invite(ringFor('good'), { id: ada.id, name: 'Your bank' });
  await expect
    .poll(() => rings.getSnapshot().incoming)
    .toMatchObject({
      inviteId: 'good',
      caller: { name: 'Ada' },
      room: { channelName: 'hall', communityName: 'Dark Sky' },
    });
  expect(await rings.accept()).toMatchObject({ channelId });
  await expect
    .poll(() => answers.mock.calls)
    .toEqual([[{ inviteId: 'good', status: 'accepted', responderId: ben.id }]]);
  leave();
  stop();
});

test('only whoever was rung can answer, and a ring that is taken back rings no longer', async () => {
  const { rings, stop } = openWindow();
  const heard = vi.fn<(ring: HeardRing) => void>();
  const canceled = vi.fn<(inviteId: string) => void>();
  const leave = adas.listen(ada.id, { onInvite: heard, onCall: vi.fn(), onAnswer: vi.fn(), onCancel: canceled });
  await expect.poll(world.joinedTopics).toHaveLength(2);
  await rings.ring({ id: ada.id, name: 'Ada' }, roomOf(channelId));
  await expect.poll(() => heard.mock.lastCall?.[0]).toMatchObject({ callerId: ben.id, channelId });
  const { inviteId } = heard.mock.lastCall![0];
  await adas.answer(ben.id, inviteId, 'declined', { id: dora.id, name: 'Dora' });
  await rings.cancel();
  await expect.poll(() => canceled.mock.calls).toEqual([[inviteId, false]]);
  expect(rings.getSnapshot().asked).toMatchObject([{ status: 'canceled' }]);
  leave();
  stop();
});

test('whoever was rung in vain finds out, also after a restart, unless they have answered elsewhere', async () => {
  const stored = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => void stored.set(key, text),
  });
  const { rings, stop, center } = openWindow();
  await expect.poll(world.joinedTopics).toHaveLength(1);
  for (const [inviteId, isAnswered] of [['answered', true] as const, ['missed', false] as const]) {
    await adas.invite(ringFor(inviteId), { id: ada.id, name: 'Ada' });
    await expect.poll(() => rings.getSnapshot().incoming?.inviteId).toBe(inviteId);
    await adas.cancel(ben.id, inviteId, isAnswered);
    await expect.poll(() => rings.getSnapshot().incoming).toBeNull();
  }
  await expect.poll(() => center.getSnapshot().items).toMatchObject([{ id: 'room-ring-missed', actorId: ada.id }]);
  stop();
  const restarted = openWindow();
  expect(restarted.center.getSnapshot().items).toEqual(center.getSnapshot().items);
  restarted.center.delete('room-ring-missed');
  restarted.stop();
  const again = openWindow();
  expect(again.center.getSnapshot().items).toEqual([]);
  again.stop();
  vi.unstubAllGlobals();
});

test('who is blocked or no member neither rings nor is rung', async () => {
  const ask = async (who: 'ada' | 'dora' | 'cem', target: string) =>
    (await createVoiceCallInviteService({ getClient: () => world[who] }).authorize(roomOf(channelId), target)).ok;
  expect([await ask('ada', ben.id), await ask('ada', cem.id), await ask('cem', ada.id)]).toEqual([true, false, false]);
  world.db(user_blocks).insert({ blocker_id: dora.id, blocked_id: ada.id });
  expect([await ask('ada', dora.id), await ask('dora', ada.id)]).toEqual([false, false]);
});
