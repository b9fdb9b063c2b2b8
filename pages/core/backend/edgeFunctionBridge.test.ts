import { afterEach, expect, test, vi } from 'vitest';
import type { EdgeApiRequest } from '#contract/edgeApi.ts';
import { edgeFunctionBridge } from './edgeFunctionBridge.ts';

const backend = 'https://backend.example';
const direct = vi.fn<typeof fetch>(async () => new Response('direct'));
const request = vi.fn<(request: EdgeApiRequest) => Promise<unknown>>();

afterEach(() => void vi.clearAllMocks());

const openPage = (href = 'file:///app/index.html', zuvanDesktop: unknown = { edgeApi: { request } }) =>
  ({ fetch: direct, location: new URL(href), zuvanDesktop }) as unknown as Window & { fetch: typeof fetch };

function install() {
  const page = openPage();
  expect(edgeFunctionBridge(page, backend)).toBe(true);
  const bridged = page.fetch;
  expect(edgeFunctionBridge(page, backend)).toBe(true);
  expect(page.fetch).toBe(bridged);
  return bridged;
}

const reply = (change: object = {}) => ({
  ok: true,
  status: 200,
  headers: { 'Content-Type': 'application/json', 'Set-Cookie': 'a' },
  bodyBase64: btoa('{"a":1}'),
  ...change,
});

test('does not apply to served pages or without a host', () => {
  expect(edgeFunctionBridge(openPage('http://127.0.0.1:4000/'), backend)).toBe(false);
  expect(edgeFunctionBridge(openPage(undefined, {}), backend)).toBe(false);
  expect(edgeFunctionBridge(openPage(), 'nowhere')).toBe(false);
});

test('takes calls of functions through the host and leaves all others alone', async () => {
  const send = install();
  request.mockResolvedValue(reply());
  const response = await send(`${backend}/functions/v1/client-config?a=b`, {
    method: 'POST',
    headers: { apikey: 'key', 'x-secret': 'no' },
    body: 'ü',
  });
  expect(request).toHaveBeenCalledWith({
    path: '/functions/v1/client-config?a=b',
    method: 'POST',
    headers: { apikey: 'key', 'content-type': 'text/plain;charset=UTF-8' },
    bodyBase64: 'w7w=',
  });
  expect(await response.json()).toEqual({ a: 1 });
  expect([...response.headers.keys()]).toEqual(['content-type']);
  for (const address of [`${backend}/rest/v1/messages`, 'https://other.example/functions/v1/health', 'logo.png']) {
    expect(await (await send(address)).text()).toBe('direct');
  }
  expect(request).toHaveBeenCalledTimes(1);
});

test.each<[string, RequestInit, string]>([
  [`${backend}/functions/v1/health`, { method: 'DELETE' }, 'METHOD_NOT_ALLOWED'],
  [`https://a:b@backend.example/functions/v1/health`, {}, 'INVALID_REQUEST'],
  [`${backend}/functions/v1/health`, { method: 'POST', body: 'a'.repeat(4 * 1024 * 1024 + 1) }, 'BODY_TOO_LARGE'],
])('refuses %s', async (address, init, code) => {
  await expect(install()(address, init)).rejects.toMatchObject({ code });
  expect(request).not.toHaveBeenCalled();
});

test.each([
  ['a known failure', 'health', { ok: false, code: 'RATE_LIMITED' }, 'RATE_LIMITED'],
  ['an unknown failure', 'health', { ok: false, code: 'SURPRISE' }, 'INVALID_RESPONSE'],
  ['nothing', 'health', null, 'INVALID_RESPONSE'],
  ['a status of 600', 'health', reply({ status: 600 }), 'INVALID_RESPONSE'],
  ['204 with a body', 'health', reply({ status: 204 }), 'INVALID_RESPONSE'],
  ['a body that is no base64', 'health', reply({ bodyBase64: '%' }), 'INVALID_RESPONSE'],
  [
    '33 headers',
    'health',
    reply({ headers: Object.fromEntries(Array.from({ length: 33 }, (_, index) => [`x-${index}`, ''])) }),
    'INVALID_RESPONSE',
  ],
  ['JSON in place of a clip', 'clip-playback', reply(), 'INVALID_RESPONSE'],
])('%s from the host fails the call', async (_, route, answer, code) => {
  request.mockResolvedValue(answer);
  await expect(install()(`${backend}/functions/v1/${route}`)).rejects.toMatchObject({ code });
});

test('hands over clips, and errors of the clip route as they are', async () => {
  const send = install();
  request.mockResolvedValueOnce(reply({ headers: { 'content-type': 'video/mp4;a=b' } }));
  const clip = await send(`${backend}/functions/v1/clip-playback`);
  expect(clip.headers.get('content-length')).toBe('7');
  request.mockResolvedValueOnce(reply({ status: 404 }));
  expect((await send(`${backend}/functions/v1/clip-playback`)).status).toBe(404);
});

test('ends with its caller while the host still works', async () => {
  request.mockReturnValue(new Promise(() => {}));
  const caller = new AbortController();
  const call = install()(`${backend}/functions/v1/health`, { signal: caller.signal });
  caller.abort(new Error('left'));
  await expect(call).rejects.toThrow('left');
  request.mockRejectedValue(new Error('gone'));
  await expect(install()(`${backend}/functions/v1/health`)).rejects.toMatchObject({ code: 'NETWORK_ERROR' });
});
