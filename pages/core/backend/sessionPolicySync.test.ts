import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test, vi } from 'vitest';
import { sampleToken } from './session/sampleSession.ts';
import { createSessionPolicySync } from './sessionPolicySync.ts';

const origin = 'http://127.0.0.1:55421';
const identity = 'abababab-2222-4222-8222-222222222222';
const accepted = { ok: true, remember: true, expiresAt: '2030-01-01T00:00:00Z' };

function setUp() {
  let time = 0;
  let follow: (event: string, session: { access_token: string } | null) => unknown = () => {};
  const transport = vi.fn<typeof fetch>(async () => Response.json(accepted));
  const storage = {
    getItem: vi.fn(),
    setItem: vi.fn(),
    removeItem: vi.fn(),
    touch: vi.fn(),
    policy: () => ({ platform: 'desktop' as const, remember: true }),
    localExpiry: () => null,
    currentSession: vi.fn(async () => 'present' as const),
    syncServerPolicy: vi.fn(async () => true),
  };
  const signOut = vi.fn(async () => ({ error: null as Error | null }));
  const onAuthStateChange = (listener: typeof follow) => {
    follow = listener;
  };
  const client = { auth: { signOut, onAuthStateChange } } as unknown as SupabaseClient;
  const sync = createSessionPolicySync({
    origin,
    publicKey: 'key',
    transport,
    storageKey: crypto.randomUUID(),
    storage,
    now: () => time,
  });
  sync.bind(client);
  return {
    sync,
    transport,
    storage,
    signOut,
    signIn: (turn = 0) => follow('SIGNED_IN', { access_token: sampleToken('ab', { turn }) }),
    pass(ms: number) {
      time += ms;
    },
    procedures: () => transport.mock.calls.map(([url]) => /rpc\/(\w+?)_my/.exec(String(url))?.[1]),
  };
}

test('tells the server of a sign-in once and of its use once a minute', async () => {
  const { sync, transport, storage, signIn, pass, procedures } = setUp();
  await signIn();
  await signIn(1);
  expect(JSON.parse(String(transport.mock.calls[0]?.[1]?.body))).toEqual({ p_platform: 'desktop', p_remember: true });
  expect(storage.syncServerPolicy).toHaveBeenCalledWith(
    identity,
    { remember: true, expiresAt: Date.parse(accepted.expiresAt) },
    false,
  );
  await sync.touchOnUserActivity();
  pass(30_000);
  await sync.touchOnUserActivity();
  expect(procedures()).toEqual(['configure', 'touch']);
  pass(30_000);
  await sync.touchOnUserActivity();
  expect(procedures()).toEqual(['configure', 'touch', 'touch']);
});

test('a sign-in that the server did not hear of is told with the next activity', async () => {
  const { sync, transport, signIn, signOut, procedures } = setUp();
  transport.mockRejectedValueOnce(new TypeError('offline'));
  await signIn();
  await sync.touchOnUserActivity();
  expect(procedures()).toEqual(['configure', 'configure', 'touch']);
  expect(signOut).not.toHaveBeenCalled();
});

test('a verdict that could not be carried out is tried again', async () => {
  const { sync, transport, signOut, signIn } = setUp();
  await signIn();
  const revoked = async () => Response.json({ code: 'SESSION_REVOKED' }, { status: 401 });
  const request = (signIn: string) =>
    sync.fetch(`${origin}/rest/v1/a`, { headers: { authorization: `bearer ${sampleToken(signIn)}` } });
  transport.mockImplementation(revoked);
  await request('cd');
  signOut.mockResolvedValueOnce({ error: new Error('offline') });
  await request('ab');
  await vi.waitFor(() => expect(signOut).toHaveBeenCalledTimes(1));
  await vi.waitFor(async () => {
    await request('ab');
    expect(signOut).toHaveBeenCalledTimes(2);
  });
  expect(signOut).toHaveBeenLastCalledWith({ scope: 'local' });
});

test('ends a sign-in that the storage no longer keeps', async () => {
  const { storage, signOut, signIn } = setUp();
  storage.syncServerPolicy.mockResolvedValue(false);
  await signIn();
  await vi.waitFor(() => expect(signOut).toHaveBeenCalled());
});
