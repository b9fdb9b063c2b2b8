import { createClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { sessions } from '../../core/accountTables.ts';
import { seed } from '../../core/module.ts';
import { exportsOf } from '../../core/moduleExports.ts';
import { startBackend } from '../../core/startBackend.ts';
import * as sessionPolicy from './sessionPolicy.ts';

test('a session that is not remembered ends a day after signing in, however much it is used', async () => {
  const person = { email: 'ada@example.test', password: 'correct horse' };
  const people = seed(({ auth }) => void auth.create(person));
  const backend = await startBackend({ modules: exportsOf({ ...sessionPolicy, people }) });
  const client = createClient(backend.address, backend.publicKey, { auth: { persistSession: false } });
  await client.auth.signInWithPassword(person);
  const daysLeft = async (name: string, args?: object) => {
    const { data } = await client.rpc(name, args);
    return [data.remember, Math.round((Date.parse(data.expiresAt) - Date.now()) / 86_400_000)];
  };
  expect(await daysLeft('configure_my_auth_session_v1', { p_platform: 'desktop', p_remember: true })).toEqual([
    true,
    90,
  ]);
  expect(await daysLeft('configure_my_auth_session_v1', { p_platform: 'web', p_remember: false })).toEqual([false, 1]);
  const [session] = backend.db(sessions).where();
  backend.db(sessions).update({ id: session!.id }, { created_at: new Date(Date.now() - 80_000_000).toISOString() });
  expect(await daysLeft('touch_my_auth_session_v1')).toEqual([false, 0]);
  backend.db(sessions).update({ id: session!.id }, { expires_at: new Date().toISOString() });
  expect(await client.rpc('touch_my_auth_session_v1')).toMatchObject({
    status: 401,
    error: { code: 'SESSION_EXPIRED' },
  });
  expect((await client.auth.refreshSession()).error?.code).toBe('session_expired');
  await backend.stop();
});
