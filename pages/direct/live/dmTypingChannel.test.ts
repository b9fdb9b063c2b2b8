import { afterEach, expect, test, vi } from 'vitest';
import { followTyping } from '#chat/live/followTyping.ts';
import { realtimeTopics } from '#core/realtime/realtimeTopics.ts';
import { friendshipOf, friendships } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { createShell } from '#shell/start/createShell.ts';
import { dmTypingChannel } from './dmTypingChannel.ts';

const world = openSmallWorld({ signedIn: 'ben', each: true });
const { ada, ben } = smallPeople;
afterEach(() => void vi.useRealTimers());

test('whoever still shows a conversation goes on seeing who types after another view has closed', async () => {
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  const id = String(await call(world.ada, 'create_direct_conversation', { other_user_id: ben.id }));
  const shell = createShell({ features: [], userId: ben.id, report: () => {} });
  const [first, second] = [shell.use(dmTypingChannel).follow(id), shell.use(dmTypingChannel).follow(id)];
  first?.leave();
  const topic = realtimeTopics.directTyping(id);
  await expect.poll(world.joinedTopics).toHaveLength(1);
  const other = followTyping(world.ada, { topic, userId: ada.id, getDisplayName: () => '' });
  other.sendTypingStart();
  await expect.poll(() => second?.getSnapshot()).toEqual([ada.id]);
  other.leave();
  second?.leave();
  await expect.poll(world.joinedTopics).toEqual([]);
});

test('other clients say in milliseconds when somebody typed, are told so, and are soon taken to have stopped', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: Date.now() });
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  const id = String(await call(world.ada, 'create_direct_conversation', { other_user_id: ben.id }));
  const told = vi.fn();
  const other = world.ada
    .channel(realtimeTopics.directTyping(id), { config: { private: true } })
    .on('broadcast', { event: 'typing' }, ({ payload }) => told(payload));
  await new Promise<void>(done => other.subscribe(state => state === 'SUBSCRIBED' && done()));
  const shell = createShell({ features: [], userId: ben.id, report: () => {} });
  shell.use(ownProfileStore).start();
  await expect.poll(shell.use(ownProfileStore).getSnapshot).not.toBeNull();
  const typing = shell.use(dmTypingChannel).follow(id)!;
  typing.sendTypingStart();
  const payload = { userId: ben.id, displayName: 'Ben', isTyping: true, sentAt: expect.any(Number) };
  await expect.poll(() => told.mock.lastCall).toEqual([payload]);
  await other.send({ type: 'broadcast', event: 'typing', payload: { ...payload, userId: ada.id, sentAt: Date.now() } });
  await expect.poll(typing.getSnapshot).toEqual([ada.id]);
  vi.advanceTimersByTime(5_400);
  await expect.poll(typing.getSnapshot).toEqual([]);
  typing.leave();
  await world.ada.removeChannel(other);
});
