import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createShell } from '#shell/start/createShell.ts';
import { followCommunityPresence } from './followCommunityPresence.ts';
import { memberNews } from './memberNews.ts';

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
