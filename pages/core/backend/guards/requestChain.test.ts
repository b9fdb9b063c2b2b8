import { afterEach, expect, test, vi } from 'vitest';
import { pageAccount } from '../pageAccount.ts';
import { setSchemaCompatibilityResult } from '../schemaCompatibility.ts';
import { createRequestChain } from './requestChain.ts';

const origin = 'https://backend.example';
const send = vi.fn(async () => new Response('sent'));
const chain = createRequestChain(origin, send);

afterEach(() => setSchemaCompatibilityResult('CHECKING'));

test.each<[string, RequestInit | undefined, boolean]>([
  ['/rest/v1/messages?community_id=eq.fallback-community', undefined, true],
  ['/rest/v1/messages?id=in.(a,fallback-channel)', undefined, true],
  ['/rest/v1/messages?or=(channel_id.eq.fallback-channel,a.eq.b)', undefined, true],
  ['/rest/v1/messages?community_id=eq.fallback-community-2', undefined, false],
  ['/rest/v1/messages?user_id=eq.fallback-channel', undefined, false],
  ['/auth/v1/user?community_id=fallback-community', undefined, false],
  ['/rest/v1/rpc/a', { method: 'POST', body: '{"a":[{"target_community_id":"fallback-community"}]}' }, true],
  ['/rest/v1/rpc/a', { method: 'POST', body: '{"channelIds":["x","fallback-channel"]}' }, true],
  ['/rest/v1/rpc/a', { method: 'POST', body: '{"text":"fallback-channel"}' }, false],
])('%s with %j names a placeholder: %s', async (path, init, refused) => {
  setSchemaCompatibilityResult('COMPATIBLE');
  const reply = await chain(origin + path, init);
  expect(reply.status).toBe(refused ? 400 : 200);
  if (refused) {
    expect(await reply.json()).toEqual({
      code: 'COMMUNITY_CONTEXT_NOT_READY',
      message: 'Community context is still loading.',
    });
  }
});

test.each([
  ['CHECKING', 'POST', '/rest/v1/rpc/send', 409],
  ['CHECKING', 'GET', '/rest/v1/messages', 200],
  ['CHECKING', 'HEAD', '/rest/v1/messages', 200],
  ['CHECKING', 'POST', '/rest/v1/rpc/get_public_schema_compatibility', 200],
  ['CHECKING', 'POST', '/auth/v1/token?grant_type=refresh_token', 200],
  ['UNREACHABLE', 'POST', '/rest/v1/rpc/send', 200],
  ['UNKNOWN', 'patch', '/rest/v1/messages', 409],
  ['SERVER_TOO_OLD', 'DELETE', '/rest/v1/messages', 409],
  ['CLIENT_TOO_OLD', 'POST', '/functions/v1/client-config', 409],
] as const)('while %s, %s %s answers %i', async (result, method, path, status) => {
  setSchemaCompatibilityResult(result);
  expect((await chain(new Request(origin + path, { method: method.toUpperCase() }))).status).toBe(status);
  expect((await chain(origin + path, { method })).status).toBe(status);
});

const tokenOf = (sub?: string) => `Bearer head.${btoa(JSON.stringify({ sub })).replaceAll('=', '')}.signature`;

test.each([
  ['ada', 'POST', '/rest/v1/rpc/send', 200],
  ['ben', 'POST', '/rest/v1/rpc/send', 409],
  ['ben', 'DELETE', '/storage/v1/object/pictures', 409],
  ['ben', 'GET', '/rest/v1/messages', 200],
  ['ben', 'POST', '/auth/v1/logout', 200],
  [undefined, 'GET', '/rest/v1/communities', 503],
  [undefined, 'POST', '/rest/v1/rpc/get_public_schema_compatibility', 200],
  [undefined, 'POST', '/auth/v1/token?grant_type=refresh_token', 200],
])('in a page of Ada, with the session of %s, %s %s answers %i', async (owner, method, path, status) => {
  setSchemaCompatibilityResult('COMPATIBLE');
  pageAccount.set('ada');
  const reply = await chain(origin + path, { method, headers: { Authorization: tokenOf(owner) } });
  pageAccount.set(null);
  expect(reply.status).toBe(status);
});
