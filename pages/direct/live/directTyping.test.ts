import { expect, test } from 'vitest';
import { followTyping } from '#chat/live/followTyping.ts';
import { realtimeTopics } from '#core/realtime/realtimeTopics.ts';
import { createShell } from '#shell/start/createShell.ts';
import { friendshipOf, friendships } from '../../../local/backend/modules/people/relations.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { call } from '../../../local/backend/world/startSmallWorld.ts';
import { directTyping } from './directTyping.ts';

const world = openSmallWorld({ signedIn: 'ben' });
const { ada, ben } = smallPeople;

test('whoever still shows a conversation goes on seeing who types after another view has closed', async () => {
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  const id = String(await call(world.ada, 'create_direct_conversation', { other_user_id: ben.id }));
  const shell = createShell({ features: [], userId: ben.id, report: () => {} });
  const [first, second] = [shell.use(directTyping).follow(id), shell.use(directTyping).follow(id)];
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
