import { afterEach, expect, test, vi } from 'vitest';
import { serverClock } from '#core/backend/serverClock.ts';
import { createStore } from '#core/state/store.ts';
import { friend_presence } from '#local/backend/modules/people/presence.ts';
import { friendshipOf, friendships } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { followStatuses } from './followStatuses.ts';

const world = openSmallWorld();

afterEach(() => void vi.useRealTimers());

const { ada, ben, cem, dora } = smallPeople;
const beHere = (target_status: string, who: 'ben' | 'cem' = 'ben') =>
  call(world[who], 'set_my_presence_session', { target_session_id: who, target_status, share_presence: true });

test('also tells of the last of several hundred', async () => {
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  await beHere('dnd');
  const statuses = new Map<string, string>();
  const strangers = Array.from({ length: 250 }, () => crypto.randomUUID());
  const stop = followStatuses(world.ada, {
    topic: 'friend-presence:many',
    userIds: createStore([...strangers, ben.id]),
    onChange(news) {
      for (const [id, status] of news) statuses.set(id, status);
    },
  });
  await vi.waitFor(() => expect([statuses.size, statuses.get(ben.id)]).toEqual([251, 'dnd']));
  stop();
  await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));
});

test('says nothing while somebody only stays here', async () => {
  await beHere('dnd');
  const told: unknown[] = [];
  const stop = followStatuses(world.ada, {
    topic: 'friend-presence:one',
    userIds: createStore([ben.id]),
    onChange: news => void told.push(news.get(ben.id)),
  });
  await vi.waitFor(() => expect([told, world.joinedTopics().length]).toEqual([['dnd'], 1]));
  await beHere('dnd');
  await beHere('idle');
  await vi.waitFor(() => expect(told.at(-1)).toBe('idle'));
  expect(told).toEqual(['dnd', 'idle']);
  stop();
});

test('asks for whoever falls silent before they count as gone, also on a hidden page, whose timers are late', async () => {
  world.db(friendships).insert(friendshipOf(ada.id, cem.id));
  await Promise.all([beHere('online'), beHere('online', 'cem')]);
  const told: unknown[] = [];
  const stop = followStatuses(world.ada, {
    topic: 'friend-presence:silent',
    userIds: createStore([ben.id, cem.id]),
    onChange: news => void told.push([news.get(ben.id), news.get(cem.id)].join()),
  });
  await vi.waitFor(() => expect([told, world.joinedTopics().length]).toEqual([['online,online'], 1]));
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 150_000 });
  await beHere('idle');
  await vi.waitFor(() => expect(told.length).toBeGreaterThan(1));
  expect(told).toEqual(['online,online', 'idle,online']);
  stop();
});

test('nobody stays here for ever because nobody answers about them', async () => {
  world.db(friend_presence).upsert({ user_id: dora.id, status: 'online', last_seen_at: new Date().toISOString() });
  const told: unknown[] = [];
  const stop = followStatuses(world.ada, {
    topic: 'friend-presence:unanswered',
    userIds: createStore([dora.id]),
    onChange: news => void told.push(news.get(dora.id)),
  });
  await vi.waitFor(() => expect([told, world.joinedTopics().length]).toEqual([['online'], 1]));
  const mend = world.trouble.refuse('rpc/list_friend_presence_v1', 500);
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 150_000 });
  world.trouble.closeChannels();
  await vi.waitFor(() => expect(told).toEqual(['online', 'offline']));
  mend();
  stop();
});

test('friends are here, however wrong the clock of this computer is', async () => {
  const anHour = 3_600_000;
  const clock = vi.spyOn(serverClock, 'now').mockImplementation(() => Date.now() - anHour);
  const last_seen_at = new Date(Date.now() - anHour).toISOString();
  world.db(friend_presence).upsert({ user_id: dora.id, status: 'online', last_seen_at });
  const told: unknown[] = [];
  const stop = followStatuses(world.ada, {
    topic: 'friend-presence:clock',
    userIds: createStore([dora.id]),
    onChange: news => void told.push(news.get(dora.id)),
  });
  await vi.waitFor(() => expect([told, world.joinedTopics().length]).toEqual([['online'], 1]));
  stop();
  await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));
  clock.mockRestore();
});

test.each([
  [['rpc/list_friend_presence_v1'], [ben.id, cem.id]],
  [['rpc/list_friend_presence_v1', 'GET /rest/v1/friend_presence'], [ben.id]],
])('on a backend without %j nobody counts as gone of whom nothing is known', async (missing, told) => {
  await beHere('online', 'cem');
  const mends = missing.map(name => world.trouble.refuse(name, 404, { code: 'PGRST202', message: '' }));
  const statuses = new Map<string, string>();
  const stop = followStatuses(world.ada, {
    topic: 'friend-presence:agreed',
    userIds: createStore([ben.id, cem.id]),
    onChange(news) {
      for (const [id, status] of news) statuses.set(id, status);
    },
  });
  await vi.waitFor(() => expect(world.joinedTopics().length).toBe(1));
  await beHere('idle');
  await beHere('dnd');
  await vi.waitFor(() => expect(statuses.get(ben.id)).toBe('dnd'));
  expect([...statuses.keys()].sort()).toEqual([...told].sort());
  expect(statuses.get(cem.id)).toBe(told.includes(cem.id) ? 'online' : undefined);
  stop();
  for (const mend of mends) mend();
});
