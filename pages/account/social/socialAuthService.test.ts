/*
 * Runs the social sign-in service against a local backend over HTTP, with a Supabase client for
 * each window. A test opens a window, starts a flow that leaves an address in browser, lets visit
 * play the person at the provider, and hands the resulting link to comeBack. That order matters,
 * since each step uses what the one before left behind. The backend is started once for all tests,
 * so accounts and links made in one are still there in the next.
 */
import { createClient, type SupabaseClient } from '@supabase/supabase-js';
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { getAuthSessionBindingKey } from '#core/backend/sessionBinding.ts';
import { appConfiguration } from '#core/config/appConfiguration.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { authenticatorCode } from '#local/backend/core/accounts/authenticatorCode.ts';
import { loadModules } from '#local/backend/core/loadModules.ts';
import { seed } from '#local/backend/core/module.ts';
import { type Backend, startBackend } from '#local/backend/core/startBackend.ts';
import { profiles } from '#local/backend/modules/people/profiles.ts';
import { externalLinkService } from '#shell/links/externalLinkService.ts';
import { createAuthService } from '../auth/authService.ts';
import { opensAccount } from './completeCallback.ts';
import { pendingSocialSignIn } from './pendingSocialSignIn.ts';
import { createSocialAuthService } from './socialAuthService.ts';
import { classifyCallbackError } from './socialCallbackError.ts';

const password = 'correct horse battery';
const authenticatorSecret = 'JBSWY3DPEHPK3PXP';
/**
 * Of these three only Cleo has an authenticator, so her sign-in stops at the second factor. Ben's
 * password later allows him to unlink every provider again.
 */
const people = seed(({ auth }) => {
  auth.create({ email: 'ada@example.test', password });
  auth.create({ email: 'ben@example.test', password });
  auth.create({ email: 'cleo@example.test', password, authenticatorSecret });
});

const modules = await loadModules('local/backend/modules');
let backend: Backend;
beforeAll(async () => {
  backend = await startBackend({ modules: [...modules, people] });
});
afterAll(() => backend.stop());

const clients: SupabaseClient[] = [];
afterEach(async () => {
  // Undone here and not in the test itself, so that a failed expectation does not leave the faked
  // date to the tests that follow.
  vi.useRealTimers();
  // splice(0) empties the list while handing over its clients, so none is disposed of a second
  // time after the next test.
  await Promise.all(clients.splice(0).map(client => client.auth.dispose()));
});

/** Somebody's window; `browser` is the address that it opened last. */
function open() {
  const { address: url, publicKey: anonKey } = backend;
  // A storage key of its own keeps windows that are open together from sharing a session. PKCE is
  // required: wrapForGoogle refuses an address without a code_challenge.
  const auth = { storageKey: crypto.randomUUID(), flowType: 'pkce', autoRefreshToken: false } as const;
  const client = createClient(url, anonKey, { auth });
  clients.push(client);
  const getClient = () => client;
  const config = { ...appConfiguration.supabase, url, anonKey };
  const authService = createAuthService({
    getClient,
    getAvailability: () => ({ enabled: true, configured: true }),
    getConfig: () => config,
  });
  const gatewayUrl = `${url}/functions/v1/auth-gateway`;
  const browser = { address: '' };
  const social = createSocialAuthService({
    auth: authService,
    links: {
      ...externalLinkService,
      // Nothing is shown; the address is only noted down, and visit fetches it later.
      async openExternalUrl(address) {
        browser.address = address;
        return { ok: true };
      },
    },
    getClient,
    isBackendReady: () => true,
    takesLinks: () => true,
    config,
    gatewayUrl,
    isGatewayUrl: address => address.startsWith(gatewayUrl),
    providerPages: `${url}/functions/v1/provider-pages`,
  });
  return { ...authService, ...social, client, browser };
}
type Opened = ReturnType<typeof open>;

/** Says at the provider who one is, and answers the link that leads back into the application. */
async function visit({ browser }: Opened, account: string): Promise<URLSearchParams> {
  // fetch follows the redirects, so url is the page where they ended. Its query holds the
  // redirect_uri and the state that the provider has to send back.
  const page = new URL((await fetch(browser.address)).url).searchParams;
  // The account's name stands in for the code that a provider would issue, which is how a test
  // chooses who signs in.
  const back = await fetch(`${page.get('redirect_uri')}?state=${page.get('state')}&code=${account}`);
  // The link is taken from HTML, where & is written as &#38;. Left like that, the parameters after
  // the first would get wrong names.
  const link = /href="([^"]*)"/.exec(await back.text())?.[1]?.replaceAll('&#38;', '&') ?? '';
  return new URL(link).searchParams;
}

/** What the application does with such a link. */
function comeBack(window: Opened, link: URLSearchParams, provider = link.get('provider')) {
  // Only the gateway's own flows bring an exchange, so its presence picks the callback. A test can
  // pass another provider than the link names.
  const [state = '', code, exchange] = ['state', 'code', 'exchange'].map(name => link.get(name) ?? '');
  return exchange
    ? window.completeCustomOAuthCallback(exchange, state, provider as 'steam')
    : window.completeOAuthCallback(code ?? '', state, provider as 'google');
}

const signsIn = (link: URLSearchParams) =>
  opensAccount({ type: 'authCallback', ...Object.fromEntries(link) } as Parameters<typeof opensAccount>[0]);

const codeOf = (result: ServiceResult) => (result.ok ? 'ok' : result.error.code);
const isSignedIn = async (window: Opened) => Boolean((await window.client.auth.getSession()).data.session);

test('people sign in through Google and Steam, and each way back works once', async () => {
  // One provider for each route: Google goes through Supabase, Steam through the gateway alone.
  for (const [provider, account] of [
    ['google', 'ada@example.test'],
    ['steam', 'gordon'],
  ] as const) {
    const window = open();
    await (provider === 'google' ? window.beginOAuth(provider) : window.beginCustomOAuth(provider));
    expect(pendingSocialSignIn.getSnapshot()).toMatchObject({ provider, purpose: 'sign-in', status: 'connecting' });
    const link = await visit(window, account);
    expect(signsIn(link)).toBe(true);
    // The same link with an error added must no longer count as one that opens an account.
    expect(signsIn(new URLSearchParams(`${link}&error=access_denied`))).toBe(false);
    expect(await comeBack(window, link)).toMatchObject({ ok: true, data: { kind: 'session' } });
    expect(pendingSocialSignIn.getSnapshot()).toBeNull();
    // The first return has spent the state, so the same link finds no record any more.
    expect(codeOf(await comeBack(window, link))).toBe('AUTH_CALLBACK_FAILED');
  }
});

test('a way back for another provider, or a late one, is refused', async () => {
  const window = open();
  await window.beginOAuth('google');
  const link = await visit(window, 'ada@example.test');
  expect(codeOf(await comeBack(window, link, 'apple'))).toBe('AUTH_CALLBACK_FAILED');
  // The attempt as Apple has failed and still used up the state, so even the right provider comes
  // too late.
  expect(codeOf(await comeBack(window, link))).toBe('AUTH_CALLBACK_FAILED');
  await window.beginOAuth('apple');
  const late = await visit(window, 'ada@example.test');
  // Only Date is faked, so requests keep their real timers. A state kept at T expires at T +
  // 300000 and has to lie strictly after the present, so at this very moment it is already
  // refused.
  vi.useFakeTimers({ now: Date.now() + 300_000, toFake: ['Date'] });
  expect(codeOf(await comeBack(window, late))).toBe('AUTH_CALLBACK_FAILED');
  expect(await isSignedIn(window)).toBe(false);
});

test('the second factor is asked for after a provider as well', async () => {
  const window = open();
  await window.beginOAuth('google');
  const result = await comeBack(window, await visit(window, 'cleo@example.test'));
  expect(result).toMatchObject({ ok: true, data: { kind: 'mfa_required' } });
  // Until the second factor is given, the service reports no session, although the provider has
  // confirmed who it is.
  expect(await window.getCurrentSession()).toEqual({ ok: true, data: null });
  const pending = await window.getPendingChallenge();
  const factorId = (pending.ok && pending.data?.factorId) || '';
  expect((await window.verifyMfaChallenge(factorId, authenticatorCode(authenticatorSecret))).ok).toBe(true);
});

test('whoever knows only the nonce of a Steam sign-in gets no session and spoils none', async () => {
  const window = open();
  await window.beginCustomOAuth('steam');
  const link = await visit(window, 'alyx');
  // The state from the link is the nonce of the exchange. It is tried without an exchange value
  // and with a wrong one.
  const address = `${backend.address}/functions/v1/steam-auth?action=exchange&nonce=${link.get('state')}`;
  for (const guess of ['', '&exchange=guess']) expect((await fetch(address + guess)).ok).toBe(false);
  // The real link has to work afterwards, which shows that the failed guesses did not use up the
  // sign-in.
  expect((await comeBack(window, link)).ok).toBe(true);
});

test('an account without a profile is signed out again', async () => {
  const window = open();
  await window.beginOAuth('google');
  const link = await visit(window, 'ghost@example.test');
  // The profile can only be removed between the visit and the return: the visit has created it,
  // and the return looks for it.
  backend
    .db(profiles)
    .delete({ username: backend.db(profiles).find(({ username }) => username.startsWith('ghost'))!.username });
  expect(codeOf(await comeBack(window, link))).toBe('AUTH_SESSION_FAILED');
  expect(await isSignedIn(window)).toBe(false);
});

test('providers are linked and unlinked, but never the last way in', async () => {
  const window = open();
  await window.signInWithEmailPassword('ben@example.test', password);
  // Compared before and after linking, because a new link must leave the person in the session
  // they already had.
  const session = async () => getAuthSessionBindingKey((await window.client.auth.getSession()).data.session!);
  const before = await session();
  for (const [provider, account] of [
    ['google', 'ben@elsewhere.test'],
    ['steam', 'ben'],
  ] as const) {
    expect((await window.beginProviderLink(provider)).ok).toBe(true);
    const link = await visit(window, account);
    // A link that comes back from connecting a provider must not be taken for one that opens an
    // account.
    expect(signsIn(link)).toBe(false);
    expect(await comeBack(window, link)).toEqual({ ok: true, data: { kind: 'linked' } });
  }
  expect(await session()).toBe(before);
  const states = await window.getAccountProviderStates();
  // Steam is linked without an address, since addresses are read only from Supabase's identities.
  expect(states.ok && states.data.map(({ provider, linked, address }) => [provider, linked, address])).toEqual([
    ['steam', true, undefined],
    ['google', true, 'ben@elsewhere.test'],
    ['apple', false, undefined],
  ]);
  // The failing list must surface as a refusal; taken for an empty one, it would show Steam as not
  // linked. Calling mend ends the trouble.
  const mend = backend.trouble.refuse('list_my_social_auth_external_identities', 500);
  expect(codeOf(await window.getAccountProviderStates())).toBe('AUTH_PROVIDER_FAILED');
  mend();
  expect((await window.unlinkProvider('google')).ok).toBe(true);
  expect((await window.unlinkProvider('steam')).ok).toBe(true);
  // Steam is gone by now, so this is invalid input and not a question of the last way in.
  expect(codeOf(await window.unlinkProvider('steam'))).toBe('AUTH_INVALID_INPUT');

  // This account was made through Steam and has nothing else to sign in with, unlike Ben's.
  const player = open();
  await player.beginCustomOAuth('steam');
  await comeBack(player, await visit(player, 'barney'));
  expect(codeOf(await player.unlinkProvider('steam'))).toBe('AUTH_LAST_SIGN_IN_METHOD');
  // The same for a provider that Supabase looks after, where the code can come from the check
  // beforehand or from the server's own answer.
  const visitor = open();
  await visitor.beginOAuth('google');
  await comeBack(visitor, await visit(visitor, 'visitor@example.test'));
  expect(codeOf(await visitor.unlinkProvider('google'))).toBe('AUTH_LAST_SIGN_IN_METHOD');

  // This Google account has belonged to somebody since the first test signed in with it, so the
  // way back carries an error. The test depends on that earlier one.
  await player.beginProviderLink('google');
  expect(classifyCallbackError((await visit(player, 'ada@example.test')).get('error') ?? '')).toBe(
    'AUTH_IDENTITY_ALREADY_LINKED',
  );
});

test('a window that was prepared for a provider is closed when there is nothing to show', async () => {
  const prepared = { close: vi.fn() };
  expect(codeOf(await open().beginCustomOAuth('epic', prepared as unknown as Window))).toBe('AUTH_PROVIDER_FAILED');
  expect(prepared.close).toHaveBeenCalledOnce();
});
