import { expect, test, vi } from 'vitest';
import { group_messages } from '../../../local/backend/modules/direct/groups.ts';
import { friendshipOf, friendships } from '../../../local/backend/modules/people/relations.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { createGroupConversations } from './groupConversations.ts';
import { createGroupOperations } from './groupOperations.ts';

const world = openSmallWorld();

test('friends talk in a group, each draft arrives once, and whoever leaves it alone finds it unread', async () => {
  const { ada, ben } = smallPeople;
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  const operations = createGroupOperations({ getClient: () => world.ada });
  const [mine, theirs] = [
    createGroupConversations(operations),
    createGroupConversations(createGroupOperations({ getClient: () => world.ben })),
  ];
  const mend = world.trouble.refuse('rpc/group_dm_v1', 503);
  const stops = [mine.start(), theirs.start()];
  await mine.refresh();
  expect(mine.getSnapshot()).toMatchObject({ error: null, selected: null });
  mend();

  let group = { id: '' };
  const create = async () => {
    const answer = await operations.callGroupDm<typeof group>('create', null, { name: 'Walks', invitees: [ben.id] });
    if (answer.ok) group = answer.data;
    return answer;
  };
  expect(await Promise.all([mine.perform(create), mine.perform(create)])).toEqual([true, false]);
  mine.select(group.id);
  const repair = world.trouble.refuse('rpc/group_dm_v1', 503);
  expect(await mine.send('At nine?')).toBe(false);
  expect(mine.getSnapshot().error).toBe('action');
  repair();
  expect(await mine.send('At nine?')).toBe(true);
  await vi.waitFor(() => expect(mine.getSnapshot().thread?.messages).toMatchObject([{ body: 'At nine?' }]));

  await theirs.refresh();
  expect(theirs.getSnapshot().groups).toMatchObject([{ name: 'Walks', unreadCount: 1 }]);
  theirs.select(group.id);
  await theirs.markVisible(group.id, world.db(group_messages).where()[0]!.id);
  expect(theirs.getSnapshot().groups).toMatchObject([{ unreadCount: 0 }]);
  for (const stop of stops) stop();
});
