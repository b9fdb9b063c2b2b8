import { expect, test, vi } from 'vitest';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { direct_messages } from '#local/backend/modules/direct/conversations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { createShell } from '#shell/start/createShell.ts';
import { createDirectConversations } from './directConversations.ts';
import { lastAuthors, lastWordOf } from './lastAuthors.ts';

const world = openSmallWorld({ signedIn: 'ada' });

test('what somebody said before a message that they have deleted is still theirs', async () => {
  const { ada, ben } = smallPeople;
  const target_conversation_id = await call(world.ada, 'create_direct_conversation', { other_user_id: ben.id });
  const say = async (message_body: string) => {
    const message = { target_conversation_id, message_body, target_client_message_id: crypto.randomUUID() };
    return (await call(world.ada, 'send_direct_message_v3', message)) as { id: string };
  };
  const first = await say('I’ll pay');
  world.db(direct_messages).update({ id: first.id }, { created_at: '2026-01-01T12:00:00Z' });
  const { id } = await say('Wrong chat');
  await call(world.ada, 'delete_direct_message', { target_message_id: id });
  const conversations = createDirectConversations({ ...serviceBackend, userId: ada.id, onUnread: vi.fn() });
  const word = lastWordOf(dataOf(await conversations.refresh())[0]!);
  const authors = createShell({ userId: ada.id, features: [], report: vi.fn() }).use(lastAuthors);
  await authors.look(word);
  expect([word, authors.getSnapshot().get(word)?.authorId]).toEqual([expect.stringContaining('I’ll pay'), ada.id]);
});
