import type { SupabaseClient } from '@supabase/supabase-js';
import { afterEach, expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { messages } from '#local/backend/modules/chat/messages.ts';
import { message_threads } from '#local/backend/modules/chat/threads.ts';
import { community_member_restrictions } from '#local/backend/modules/communities/memberRestrictions.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { createThreadService, type ThreadMessage, type ThreadRecord, type ThreadService } from './threadService.ts';

const world = openSmallWorld({ each: true });
afterEach(() => {
  vi.unstubAllGlobals();
});

type Name = 'ada' | 'ben';
const serviceOf = (client: SupabaseClient) => createThreadService(sampleBackend(client));

interface OpenThread extends ThreadService {
  thread: ThreadRecord;
  send(body: string): ReturnType<ThreadService['sendMessage']>;
  openAgain(): Promise<OpenThread>;
}

/** Ada says something, and a thread on it opens. */
async function openThread(said: string) {
  const place = { target_community_id: small.community, target_channel_id: small.general };
  const sent = await call(world.ada, 'send_text_message_idempotent', { ...place, message_body: said });
  const [parent] = sent as [{ id: string }];
  const open = async (name: Name): Promise<OpenThread> => {
    const service = serviceOf(world[name]);
    const opening = {
      communityId: small.community,
      channelId: small.general,
      parentMessageId: parent.id,
      name: said,
      createdBy: smallPeople[name].id,
    };
    const thread = dataOf(await service.openOrCreate(opening));
    const send = (body: string) => service.sendMessage({ thread, body, canSend: true });
    return { ...service, thread, send, openAgain: () => open(name) };
  };
  return { ada: await open('ada'), ben: await open('ben') };
}

test('a thread opens on a message full of emojis, and is one for everybody', async () => {
  const { ada, ben } = await openThread(`x${'🎉'.repeat(60)}`);
  expect(ada.thread.name).toBe(`x${'🎉'.repeat(49)}`);
  expect(ben.thread).toEqual(ada.thread);

  const heard: ThreadMessage[] = [];
  const leave = ben.subscribe(ben.thread.id, { onReply: reply => void heard.push(reply) });
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(1));
  const reply = dataOf(await ada.send(' Welcome '));
  await vi.waitFor(() => expect(heard).toEqual([reply]));
  expect(reply).toMatchObject({ threadId: ada.thread.id, body: 'Welcome', authorId: smallPeople.ada.id });
  leave();

  expect(dataOf(await ben.getSummary(ben.thread.id))).toMatchObject({ replyCount: 1, unreadCount: 1 });
  await ben.markRead(ben.thread.id);
  expect(dataOf(await ben.getSummary(ben.thread.id))).toMatchObject({ replyCount: 1, unreadCount: 0 });
});

test('whoever is timed out opens the threads that are there, and learns that they can’t start one', async () => {
  const { ada, ben } = await openThread('Tea?');
  const [place, said] = [{ community_id: small.community, user_id: smallPeople.ben.id }, 'Or coffee?'];
  const { id: parentMessageId } = world.db(messages).insert({
    community_id: small.community,
    channel_id: small.general,
    author_id: smallPeople.ada.id,
    body: said,
  });
  const timeout = { ...place, record_type: 'timeout', reason: 'Loud', actor_id: smallPeople.ada.id } as const;
  world.db(community_member_restrictions).insert(timeout);
  expect((await ben.openAgain()).thread).toEqual(ada.thread);
  const opening = {
    communityId: small.community,
    channelId: small.general,
    parentMessageId,
    name: said,
    createdBy: '',
  };
  expect(await ben.openOrCreate(opening)).toMatchObject({ error: { code: 'THREAD_CREATE_DENIED' } });
  world.db(community_member_restrictions).delete(place);
});

test('a reply that lies further back is there for whoever is led to it', async () => {
  const { ada, ben } = await openThread('Cake?');
  const first = dataOf(await ada.send('Plum'));
  expect(dataOf(await ben.readParent(ben.thread))).toMatchObject({ body: 'Cake?' });
  const { id: thread_id, communityId: community_id, channelId: channel_id } = ada.thread;
  const later = {
    thread_id,
    community_id,
    channel_id,
    author_id: smallPeople.ada.id,
    created_at: '2100-01-01T00:00:00Z',
  };
  for (let more = 0; more < 100; more += 1) world.db(messages).insert({ ...later, body: `${more}` });
  expect(dataOf(await ben.listMessages(thread_id))).not.toContainEqual(first);
  const led = dataOf(await ben.listMessages(thread_id, first.id));
  expect([led.length, led[0]]).toEqual([101, first]);
});

test('a reply whose answer was lost is stored once when it is sent again', async () => {
  const { ben } = await openThread('Cake?');
  const mend = loseAnswers(world.ben, 'send_thread_message');
  expect(await ben.send('Yes!')).toMatchObject({ ok: false });
  mend();
  const reply = dataOf(await ben.send('Yes!'));
  expect(dataOf(await ben.listMessages(ben.thread.id))).toEqual([reply]);
  dataOf(await ben.send('Yes!'));
  expect(dataOf(await ben.listMessages(ben.thread.id))).toHaveLength(2);
});

/** The backend does what it is asked, and nobody hears of it. */
function loseAnswers(client: SupabaseClient, procedure: string) {
  const rpc = client.rpc.bind(client);
  const lossy = vi.spyOn(client, 'rpc').mockImplementation((name, args) => {
    const reply = rpc(name, args);
    return name === procedure
      ? (reply.then(() => ({ data: null, error: { message: 'Failed to fetch' } })) as never)
      : reply;
  });
  return () => lossy.mockRestore();
}

test('a reply is never shortened, and an archived thread takes none', async () => {
  const { ben } = await openThread('Essays');
  expect(await ben.send('a'.repeat(4_001))).toMatchObject({ ok: false });
  expect(await ben.send('  ')).toMatchObject({ error: { code: 'MESSAGE_SEND_VALIDATION' } });
  expect(await ben.send('Hello')).toMatchObject({ ok: true });

  world.db(message_threads).update({ id: ben.thread.id }, { archived_at: new Date().toISOString() });
  const { thread } = await ben.openAgain();
  const reply = { thread, body: 'Too late', canSend: true };
  expect(await ben.sendMessage(reply)).toMatchObject({ error: { code: 'THREAD_ARCHIVED' } });
  expect(dataOf(await ben.listMessages(thread.id))).toHaveLength(1);
});
