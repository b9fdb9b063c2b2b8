import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { CompanionSession } from '#contract/bridge.ts';
import { sampleSession, sampleToken, sampleUserId } from '../session/sampleSession.ts';
import { buildClient } from './buildClient.ts';

const url = 'http://127.0.0.1:55421';
const clients: ReturnType<typeof buildClient>[] = [];

/** The replies of a backend, by path; what a test doesn't name answers an empty record. */
let replies: Record<string, () => Response | Promise<Response>>;
const sent = vi.fn<(path: string, init?: RequestInit) => void>();

function open(page: Record<string, unknown>) {
  vi.stubGlobal('window', page);
  vi.stubGlobal('location', page.location);
  const client = buildClient({ url, anonKey: 'sb_publishable_local' });
  clients.push(client);
  return client;
}

function createHost() {
  let secret: string | null = null;
  return {
    get: vi.fn(async () => secret),
    set: vi.fn(async (value: string) => {
      secret = value;
    }),
    remove: vi.fn(async () => {
      secret = null;
    }),
  };
}

const password = { email: 'ada@example.org', password: 'secret' };
const accept = () => Response.json({ ok: true, remember: true, expiresAt: new Date(Date.now() + 3_600_000) });

beforeEach(() => {
  sent.mockClear();
  replies = {
    '/auth/v1/token': () => Response.json(sampleSession('ab')),
    '/rest/v1/rpc/configure_my_auth_session_v1': accept,
  };
  vi.stubGlobal('fetch', async (input: RequestInfo | URL, init?: RequestInit) => {
    const { pathname } = new URL(input instanceof Request ? input.url : String(input));
    sent(pathname, init);
    return replies[pathname]?.() ?? Response.json({});
  });
});

afterEach(async () => {
  await Promise.all(clients.splice(0).map(client => client.auth.dispose()));
  vi.unstubAllGlobals();
});

test('a sign-in is kept by the host, bound to the server, and ends when the server ends it', async () => {
  const rememberedAuth = createHost();
  const client = open({ zuvanDesktop: { rememberedAuth } });
  const { error } = await client.auth.signInWithPassword(password);
  expect(error).toBeNull();
  expect(sent.mock.calls.map(([path]) => path)).toContain('/rest/v1/rpc/configure_my_auth_session_v1');
  expect(await rememberedAuth.get()).toContain(sampleToken('ab'));

  const reopened = open({ zuvanDesktop: { rememberedAuth } });
  expect((await reopened.auth.getSession()).data.session?.user.id).toBe(sampleUserId);
  const signedOut = new Promise<void>(done =>
    reopened.auth.onAuthStateChange(event => void (event === 'SIGNED_OUT' && done())),
  );
  replies['/rest/v1/messages'] = () => Response.json({ code: 'SESSION_REVOKED' }, { status: 401 });
  await reopened.from('messages').select();
  await signedOut;
  expect(await rememberedAuth.get()).toBeNull();
});

test('who is signed in is asked once for everybody, and a given token by a client of its own', async () => {
  replies['/auth/v1/user'] = () => Response.json(sampleSession('ab').user);
  const client = open({ zuvanDesktop: { rememberedAuth: createHost() } });
  await client.auth.signInWithPassword(password);
  sent.mockClear();
  const answers = await Promise.all([client.auth.getUser(), client.auth.getUser()]);
  expect(answers.map(({ data }) => data.user?.id)).toEqual([sampleUserId, sampleUserId]);
  expect(sent).toHaveBeenCalledTimes(1);
  expect((await client.auth.getUser(sampleToken('cd'))).data.user?.id).toBe(sampleUserId);
  expect(new Headers(sent.mock.lastCall?.[1]?.headers).get('Authorization')).toBe(`Bearer ${sampleToken('cd')}`);
});

test('a companion window follows the session that the main window lends', async () => {
  let lent: CompanionSession | null = null;
  let push = () => {};
  const lend = (signIn: string | null, turn = 0) => {
    const expiresAt = Math.round(Date.now() / 1000) + 60;
    lent = signIn ? { accessToken: sampleToken(signIn, { turn }), userId: sampleUserId, expiresAt } : null;
    push();
  };
  const companion = {
    readSession: async () => lent,
    onSessionChanged: (listener: () => void) => {
      push = listener;
      return () => {};
    },
  };
  const client = open({ location: { search: '?zuvanWindow=companion' }, zuvanDesktop: { companion } });
  const events: string[] = [];
  client.auth.onAuthStateChange(event => void events.push(event));
  await vi.waitFor(() => expect(events).toEqual(['INITIAL_SESSION']));

  lend('ab');
  await vi.waitFor(() => expect(events.at(-1)).toBe('SIGNED_IN'));
  expect((await client.auth.getSession()).data.session?.access_token).toBe(sampleToken('ab'));
  lend('ab', 1);
  await vi.waitFor(() => expect(events.at(-1)).toBe('TOKEN_REFRESHED'));

  client.channel('room');
  lend('cd');
  await vi.waitFor(() => expect(events.at(-1)).toBe('SIGNED_IN'));
  expect(client.getChannels()).toEqual([]);
  lend(null);
  await vi.waitFor(() => expect(events.at(-1)).toBe('SIGNED_OUT'));
  expect((await client.auth.getUser()).error?.name).toBe('AuthSessionMissingError');
});
