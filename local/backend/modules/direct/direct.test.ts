import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { communities } from '../communities/communities.ts';
import { friendshipOf, friendships } from '../people/relations.ts';
import { direct_messages } from './conversations.ts';

const world = openSmallWorld({ each: true });

type Who = 'ada' | 'ben' | 'cem' | 'dora';
const open = (from: Who, to: Who) =>
  call(world[from], 'create_direct_conversation', { other_user_id: smallPeople[to].id });
const send = async (who: Who, target_conversation_id: unknown, message_body: string) => {
  const message = { target_conversation_id, message_body, target_client_message_id: crypto.randomUUID() };
  const sent = await call(world[who], 'send_direct_message_v3', message);
  return typeof sent === 'string' ? sent : (sent as { body: string }).body;
};
const inbox = async (who: Who) =>
  (await call(world[who], 'list_direct_conversations', {})) as Record<string, unknown>[];

test('two people share one conversation, which nobody else can read or write', async () => {
  const conversation = await open('ada', 'ben');
  expect(await open('ben', 'ada')).toBe(conversation);
  await send('ada', conversation, 'Hello Ben');
  expect(await inbox('ben')).toMatchObject([
    { participant_name: 'Ada', last_message_preview: 'Hello Ben', unread_count: 1 },
  ]);
  await call(world.ben, 'mark_direct_conversation_read', { target_conversation_id: conversation });
  expect(await inbox('ben')).toMatchObject([{ unread_count: 0 }]);

  expect(await send('dora', conversation, 'Me too')).toBe('DM_SEND_FORBIDDEN');
  const page = { target_conversation_id: conversation, result_limit: 51 };
  expect(await call(world.dora, 'list_direct_messages', page)).toBe('DM_READ_FORBIDDEN');
  expect((await world.dora.from('direct_messages').select('body')).data).toEqual([]);
});

test('a product shared without a word has some in the list', async () => {
  const conversation_id = String(await open('ada', 'ben'));
  const shared = { conversation_id, author_id: smallPeople.ada.id, body: '', client_message_id: 'one' };
  world.db(direct_messages).insert(shared);
  expect(await inbox('ben')).toMatchObject([{ last_message_preview: 'Shared a product.' }]);
});

test('people read in their notifications what a message says now, and nothing of one that is gone', async () => {
  const target_conversation_id = await open('ada', 'ben');
  const draft = { target_conversation_id, message_body: 'At nien', target_client_message_id: 'one' };
  const { id: target_message_id } = (await call(world.ada, 'send_direct_message_v3', draft)) as { id: string };
  const notices = async () => (await world.ben.from('notifications').select('preview').is('deleted_at', null)).data;
  await call(world.ada, 'edit_direct_message', { target_message_id, message_body: 'At nine' });
  expect(await notices()).toEqual([{ preview: 'At nine' }]);
  await call(world.ada, 'delete_direct_message', { target_message_id });
  expect(await notices()).toEqual([]);
});

test('whoever was blocked sees neither in the conversation nor in a group that the other person is here', async () => {
  const { ada, ben } = smallPeople;
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  await open('ada', 'ben');
  await call(world.ada, 'group_dm_v1', { operation: 'create', payload: { name: 'Trip', invitees: [ben.id] } });
  const session = { target_session_id: 'one', target_status: 'online', share_presence: true };
  await call(world.ada, 'set_my_presence_session', session);
  const seen = async () => {
    const [conversation] = await inbox('ben');
    const here = (await call(world.ben, 'list_friend_presence_v1', { target_user_ids: [ada.id] })) as object[];
    const { data } = await world.ben.from('friend_presence').select('status').eq('user_id', ada.id);
    const groups = (await call(world.ben, 'read_group_dm_workspace_v1', { operation: 'list' })) as {
      memberPreview: { status: string }[];
    }[];
    return [conversation?.participant_status, here.length, data?.length, groups[0]?.memberPreview[0]?.status];
  };
  expect(await seen()).toEqual(['online', 1, 1, 'online']);
  await call(world.ada, 'block_user', { target_user_id: ben.id });
  expect(await seen()).toEqual(['offline', 0, 0, 'offline']);
});

test('whoever was blocked can put no new words or signs into what they wrote before', async () => {
  const target_conversation_id = await open('ben', 'ada');
  const draft = { target_conversation_id, message_body: 'Bye', target_client_message_id: 'one' };
  const { id: target_message_id } = (await call(world.ben, 'send_direct_message_v3', draft)) as { id: string };
  const react = async (emoji: string) => {
    const reaction = { message_id: target_message_id, user_id: smallPeople.ben.id, emoji };
    return (await world.ben.from('direct_message_reactions').insert(reaction)).error?.code;
  };
  const edit = (message_body: string) => call(world.ben, 'edit_direct_message', { target_message_id, message_body });
  expect(await react('👋')).toBeUndefined();
  expect(await edit('Bye!')).toMatchObject({ body: 'Bye!' });
  await call(world.ada, 'block_user', { target_user_id: smallPeople.ben.id });
  expect(await react('👎')).toBe('42501');
  expect(await edit('Answer me')).toBe('DM_EDIT_FORBIDDEN');
  expect(await call(world.ben, 'delete_direct_message', { target_message_id })).toMatchObject({ body: null });
});

test('a stranger’s message waits as a request', async () => {
  const conversation = await open('cem', 'ben');
  await send('cem', conversation, 'We met on the train');
  expect(await send('ben', conversation, 'Who are you?')).toBe('DM_REQUEST_NOT_ACCEPTED');
  const target = { target_conversation_id: conversation };
  await call(world.ben, 'set_direct_conversation_archived', { ...target, target_archived: true });
  expect(await send('cem', conversation, 'Hello?')).toBe('DM_REQUEST_NOT_ACCEPTED');
  await call(world.ben, 'accept_direct_message_request', target);
  expect(await send('ben', conversation, 'Now I remember')).toBe('Now I remember');
});

test.each([
  ['open', 'DM_REQUEST_NOT_ACCEPTED'],
  ['request', 'With pleasure'],
] as const)('where strangers join by %s, a member who is written to by another answers: %s', async (policy, answer) => {
  world.db(communities).update({ id: small.community }, { discovery_join_policy: policy });
  const conversation = await open('ada', 'ben');
  await send('ada', conversation, 'Can you bring the rope?');
  expect(await send('ben', conversation, 'With pleasure')).toBe(answer);
});

test.each([
  ['everyone', true],
  ['friends', false],
  ['no_one', false],
])('whoever takes messages from %s is reached by a stranger: %s', async (next_privacy, isReached) => {
  await call(world.ben, 'update_direct_message_privacy', { next_privacy });
  expect((await open('cem', 'ben')) !== 'DM_PRIVACY_DENIED').toBe(isReached);
});

test('a group belongs to its people, its admins look after it, and it goes on without the one who began it', async () => {
  const { ada, ben, cem } = smallPeople;
  for (const friend of [ben, cem]) world.db(friendships).insert(friendshipOf(ada.id, friend.id));
  const create = { operation: 'create', payload: { name: 'Walks', invitees: [ben.id, cem.id] } };
  const { id: group_id } = (await call(world.ada, 'group_dm_v1', create)) as { id: string };
  const ask = (who: Who, operation: string, payload = {}) =>
    call(world[who], 'group_dm_v1', { operation, group_id, payload });
  expect(await ask('dora', 'send', { body: 'Me too', requestId: crypto.randomUUID() })).toBe('DM_GROUP_FORBIDDEN');
  expect(await ask('ben', 'remove', { memberId: cem.id })).toBe('DM_GROUP_FORBIDDEN');
  expect(await ask('ada', 'add', { memberId: smallPeople.dora.id })).toBe('DM_GROUP_INVALID');

  const storage_path = `${group_id}/${crypto.randomUUID()}/${cem.id}/plan.txt`;
  await world.cem.storage.from('direct-message-media').upload(storage_path, new Blob(['At nine']));
  const sendFile = (mime_type: unknown) =>
    ask('cem', 'send', { requestId: crypto.randomUUID(), attachments: [{ storage_path, mime_type }] });
  expect(await sendFile(7)).toBe('DM_ATTACHMENT_INVALID');

  const count = async () => {
    const groups = await call(world.ben, 'read_group_dm_workspace_v1', { operation: 'list' });
    return (groups as { unreadCount: number }[]).map(group => group.unreadCount);
  };
  await sendFile('text/plain');
  expect(await count()).toEqual([1]);
  await call(world.ben, 'block_user', { target_user_id: cem.id });
  expect(await count()).toEqual([0]);

  await ask('ada', 'leave');
  await ask('ben', 'remove', { memberId: cem.id });
  const thread = await call(world.ben, 'read_group_dm_workspace_v1', { operation: 'read', group_id });
  expect(thread).toMatchObject({ admin: true, members: [{ name: 'Ben' }] });
});
