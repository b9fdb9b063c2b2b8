import { expect, test, vi } from 'vitest';
import { direct_messages } from '#local/backend/modules/direct/conversations.ts';
import { friendshipOf, friendships } from '#local/backend/modules/people/relations.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { readParticipant } from '../records/directParticipant.ts';
import { type DirectEvent, directMessageRealtimeEventKey } from './directEvent.ts';
import { createDirectMessageRealtimeService } from './directMessageRealtimeService.ts';

const world = openSmallWorld();

test('a long conversation is live: messages, edits, deletions, reactions and what the other has read', async () => {
  world.db(friendships).insert(friendshipOf(smallPeople.ada.id, smallPeople.ben.id));
  const { ada, ben } = smallPeople;
  const target_conversation_id = (await call(world.ada, 'create_direct_conversation', {
    other_user_id: ben.id,
  })) as string;
  const conversation = { target_conversation_id };
  for (let count = 1; count <= 600; count += 1) {
    world.db(direct_messages).insert({ conversation_id: target_conversation_id, author_id: ada.id, body: `${count}` });
  }
  const heard: string[] = [];
  const service = createDirectMessageRealtimeService({ getClient: () => world.ben });
  const note = (event: DirectEvent) => {
    const kind = event.type.replace('direct_', '');
    heard.push('message' in event ? `${kind} ${event.message.body}` : kind);
  };
  const stops = [service.subscribeActive(target_conversation_id, note), service.subscribeList(ben.id, () => {})];
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(2));
  const hears = (...expected: string[]) =>
    vi.waitFor(() => {
      expect(heard).toEqual(expected);
      heard.length = 0;
    });
  await hears('conversation:missed');

  const text = { ...conversation, message_body: 'Hello', target_client_message_id: 'first' };
  const { id } = (await call(world.ada, 'send_direct_message_v3', text)) as { id: string };
  await hears('message:insert Hello', 'read_state:update', 'read_state:update');
  await call(world.ada, 'edit_direct_message', { target_message_id: id, message_body: 'Hello Ben' });
  await hears('message:update Hello Ben');
  const reaction = { message_id: id, user_id: ada.id, emoji: '👋' };
  await world.ada.from('direct_message_reactions').insert(reaction);
  await hears('reaction:add');
  await world.ada.from('direct_message_reactions').delete().match(reaction);
  await hears('reaction:remove');
  await call(world.ada, 'delete_direct_message', { target_message_id: id });
  await hears('message:update ');

  world.trouble.closeChannels();
  await vi.waitFor(() => expect(heard).toEqual(['conversation:missed']));
  for (const stop of stops) stop();
  await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));
});

test('a deletion of what was edited before is news', () => {
  const edited = { id: 'm', conversationId: 'c', authorId: 'a', body: 'b', createdAt: '1', editedAt: '2' };
  const keys = [edited, edited, { ...edited, deletedAt: '3' }].map(message =>
    directMessageRealtimeEventKey({ type: 'direct_message:update', message }),
  );
  expect(new Set(keys).size).toBe(2);
});

test.each([
  ['pending', null, 'pending'],
  ['pending', '2026-01-01', 'declined'],
  ['accepted', '2026-01-01', 'accepted'],
  ['something new', null, undefined],
])('a participant who is %s and archived at %s has a request that is %s', (acceptance_state, archived_at, expected) => {
  const row = { conversation_id: 'c', user_id: 'u', last_read_at: null, last_read_message_id: null };
  expect(readParticipant({ ...row, acceptance_state, archived_at }).requestState).toBe(expected);
});
