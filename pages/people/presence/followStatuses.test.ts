import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { friendshipOf, friendships } from '../../../local/backend/modules/people/relations.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { call } from '../../../local/backend/world/startSmallWorld.ts';
import { followStatuses } from './followStatuses.ts';

const world = openSmallWorld();

test('also tells of the last of several hundred', async () => {
  const { ada, ben } = smallPeople;
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  const session = { target_session_id: 'window', target_status: 'dnd', share_presence: true };
  await call(world.ben, 'set_my_presence_session', session);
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
