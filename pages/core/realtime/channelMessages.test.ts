import { createClient } from '@supabase/supabase-js';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { exportsOf } from '../../../local/backend/core/loadModules.ts';
import { seed } from '../../../local/backend/core/module.ts';
import { id, table, text, uuid } from '../../../local/backend/core/schema.ts';
import { type Backend, startBackend } from '../../../local/backend/core/startBackend.ts';
import { mapSubscribeStatus, subscribeToChannelMessages } from './channelMessages.ts';
import { createProfileMediaChangeListener } from './profileMediaChangeListener.ts';

const password = { email: 'ada@example.test', password: 'correct horse' };
const readable = { read: () => true };
const messages = table({ id, channel_id: uuid, body: text, thread_id: uuid.null }, readable);
const profiles = table({ id, name: text }, readable);
const people = seed(({ auth }) => void auth.create(password));

let backend: Backend;
const connect = () => createClient(backend.address, backend.publicKey);

beforeAll(async () => {
  backend = await startBackend({ modules: exportsOf({ messages, profiles, people }) });
});
afterAll(() => backend.stop());

test('follows one channel without its threads', async () => {
  const channelId = crypto.randomUUID();
  const heard: string[] = [];
  const note = (kind: string) => (body: unknown) => void heard.push(`${kind} ${body}`);
  const client = connect();
  const leave = subscribeToChannelMessages(
    {
      communityId: 'c',
      channelId,
      toMessage: row => row.body ?? row.id,
      onInsert: note('new'),
      onUpdate: note('changed'),
      onDelete: note('deleted'),
      onStatusChange: note('now'),
    },
    client,
  );
  await vi.waitFor(() => expect(heard).toEqual(['now connecting', 'now connected']));
  heard.length = 0;
  backend.db(messages).insert({ channel_id: crypto.randomUUID(), body: 'elsewhere' });
  backend.db(messages).insert({ channel_id: channelId, body: 'reply', thread_id: crypto.randomUUID() });
  const message = backend.db(messages).insert({ channel_id: channelId, body: 'hello' });
  backend.db(messages).update({ id: message.id }, { body: 'hello!' });
  backend.db(messages).delete({ id: message.id });
  await vi.waitFor(() => expect(heard).toEqual(['new hello', 'changed hello!', `deleted ${message.id}`]));
  leave();
  await vi.waitFor(() => expect(backend.joinedTopics()).toEqual([]));
});

test('says so when there is no backend', () => {
  const onStatusChange = vi.fn();
  const onError = vi.fn();
  subscribeToChannelMessages(
    { communityId: 'c', channelId: 'ch', toMessage: row => row, onStatusChange, onError },
    null,
  );
  expect(onStatusChange).toHaveBeenCalledWith('disconnected');
  expect(onError).toHaveBeenCalledWith(
    'Supabase Realtime is unavailable because the Supabase client is not configured.',
  );
});

test.each([
  ['SUBSCRIBED', false, 'connected'],
  ['TIMED_OUT', false, 'disconnected'],
  ['TIMED_OUT', true, 'reconnecting'],
  ['anything else', true, null],
])('the state %s (connected before: %s) means %s', (state, before, status) => {
  expect(mapSubscribeStatus(state, before)).toBe(status);
});

test('asks for changed pictures while somebody is signed in', async () => {
  const client = connect();
  const cache = { invalidate: vi.fn(), resolve: vi.fn(), refreshTracked: vi.fn() };
  const listener = createProfileMediaChangeListener(() => client);
  listener.start(cache);
  await client.auth.signInWithPassword(password);
  await vi.waitFor(() => expect(cache.refreshTracked).toHaveBeenCalled());
  const { id } = backend.db(profiles).insert({ name: 'Ada' });
  backend.db(profiles).update({ id }, { name: 'Ada Lovelace' });
  await vi.waitFor(() => expect(cache.resolve).toHaveBeenCalledWith(id, { force: true }));
  await client.auth.signOut();
  await vi.waitFor(() => expect(backend.joinedTopics()).toEqual([]));
  listener.stop();
});
