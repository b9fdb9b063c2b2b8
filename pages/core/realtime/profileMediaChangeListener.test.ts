import { createClient } from '@supabase/supabase-js';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { exportsOf } from '../../../local/backend/core/loadModules.ts';
import { seed } from '../../../local/backend/core/module.ts';
import { id, table, text } from '../../../local/backend/core/schema.ts';
import { type Backend, startBackend } from '../../../local/backend/core/startBackend.ts';
import { createProfileMediaChangeListener } from './profileMediaChangeListener.ts';

const password = { email: 'ada@example.test', password: 'correct horse' };
const profiles = table({ id, name: text }, { read: () => true });
const people = seed(({ auth }) => void auth.create(password));

let backend: Backend;
const connect = () => createClient(backend.address, backend.publicKey);

beforeAll(async () => {
  backend = await startBackend({ modules: exportsOf({ profiles, people }) });
});
afterAll(() => backend.stop());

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
