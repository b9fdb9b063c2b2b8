import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { followCommunityPresence } from './followCommunityPresence.ts';
import { memberNews, ownBlocks } from './memberNews.ts';

const world = openSmallWorld({ signedIn: 'ben' });

test('who is there is told when they come, and not again with everybody who follows', async () => {
  const { use } = createShell({ userId: smallPeople.ben.id, features: [], report: vi.fn() });
  const told: string[] = [];
  const stops = [
    use(memberNews).follow(small.community, {
      getOwnMember: () => undefined,
      onChange: changes => void told.push(...changes.keys()),
      onPresent() {},
      onResync() {},
    }),
  ];
  const people = ['ada', 'dora'] as const;
  for (const name of people) {
    const { id: userId } = smallPeople[name];
    const plan = {
      communityId: small.community,
      userId,
      ownStatus: createStore('online' as const),
      describeOwn: () => ({ displayName: name, avatarUrl: null }),
      onChange() {},
    };
    stops.push(followCommunityPresence(world[name], plan));
    await vi.waitFor(() => expect(told).toContain(userId));
  }
  expect(told).toEqual(people.map(name => smallPeople[name].id));
  for (const stop of stops) stop();
  await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));
});

test('whoever was blocked no longer sees when the other is there, also not by a block of their own', async () => {
  const { ada, ben } = smallPeople;
  const blocked = createStore<readonly string[]>([]);
  const features = [{ name: 'relations', provides: [provide(ownBlocks, blocked)] }];
  const { follow, listMembers } = createShell({ userId: ben.id, features, report: vi.fn() }).use(memberNews);
  const told: unknown[] = [];
  const stop = follow(small.community, {
    getOwnMember: () => undefined,
    onChange: changes => void told.push(changes.get(ada.id)?.status),
    onPresent() {},
    onResync() {},
  });
  const ownStatus = createStore<'online' | 'idle'>('online');
  const describeOwn = () => ({ displayName: 'Ada', avatarUrl: null });
  const plan = { communityId: small.community, userId: ada.id, ownStatus, describeOwn, onChange() {} };
  const leave = followCommunityPresence(world.ada, plan);
  await vi.waitFor(() => expect(told.at(-1)).toBe('online'));
  await call(world.ada, 'block_user', { target_user_id: ben.id });
  await vi.waitFor(() => expect(told.at(-1)).toBe('offline'));
  blocked.set([ada.id]);
  const count = told.length;
  ownStatus.set('idle');
  await vi.waitFor(() => expect(told.length).toBeGreaterThan(count), 5_000);
  expect(told.at(-1)).toBeUndefined();
  const answer = await listMembers(small.community);
  expect(answer.ok && answer.data.find(({ userId }) => userId === ada.id)?.status).toBe('offline');
  stop();
  leave();
  await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));
});
