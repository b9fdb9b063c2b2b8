import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { direct_messages } from '#local/backend/modules/direct/conversations.ts';
import { friendshipOf, friendships } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createDirectMessageApi } from './directMessageApi.ts';
import { directPlace } from './directPlace.ts';
import { getDirectMessagesPage, readDirectExtras } from './readDirectMessages.ts';

const world = openSmallWorld();

test('a conversation is read in all directions without losing a message', async () => {
  world.db(friendships).insert(friendshipOf(smallPeople.ada.id, smallPeople.ben.id));
  const [ada, ben] = [world.ada, world.ben].map(client => createDirectMessageApi(sampleBackend(client)));
  const conversationId = dataOf(await ada!.createOrOpenDirectConversation(smallPeople.ben.id));
  const sent: string[] = [];
  for (let count = 0; count < 9; count += 1) {
    const message = { conversationId, body: String(count), clientMessageId: crypto.randomUUID() };
    sent.push(dataOf(await (count % 2 ? ada! : ben!).sendDirectMessage(message)).id);
  }
  const read = async (query: object) => {
    const page = await getDirectMessagesPage(sampleBackend(world.ben), {
      ...directPlace(conversationId),
      limit: 4,
      ...query,
    });
    return dataOf(page);
  };
  const bodies = (page: { items: readonly { body: string }[] }) => page.items.map(({ body }) => body).join('');
  const newest = await read({});
  const older = await read({ beforeSequence: newest.items[0]!.sequence });
  const oldest = await read({ beforeSequence: older.items[0]!.sequence });
  expect([newest, older, oldest].map(bodies)).toEqual(['5678', '1234', '0']);
  expect([newest, older, oldest].map(({ hasMore }) => hasMore)).toEqual([true, true, false]);
  expect(bodies(await read({ afterSequence: oldest.items[0]!.sequence }))).toBe('1234');
  expect(bodies(await read({ includeMessageId: sent[0] }))).toBe('05678');

  // Two at the border of a page are written in the same moment.
  const { created_at } = world.db(direct_messages).get(sent[5]!)!;
  world.db(direct_messages).update({ id: sent[4]! }, { created_at });
  const border = await read({});
  const before = await read({ beforeSequence: border.items[0]!.sequence });
  expect([border, before].map(page => [...bodies(page)].toSorted().join(''))).toEqual(['678', '2345']);

  const reaction = { messageId: sent[0]!, userId: smallPeople.ada.id, emoji: '🎉' };
  await ada!.setDirectReaction(reaction, true);
  await ada!.setDirectReaction(reaction, true);
  const { found } = await readDirectExtras(sampleBackend(world.ben), smallPeople.ben.id, [sent[0]!]);
  expect(found.get(sent[0]!)?.reactions).toEqual([{ emoji: '🎉', count: 1, reactedByCurrentUser: false }]);
});
