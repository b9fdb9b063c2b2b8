import type { IncomingMessage, RequestListener } from 'node:http';
import { text } from 'node:stream/consumers';
import { afterEach, expect, test, vi } from 'vitest';
import { createEdgeApiTransport } from './edgeApiTransport.ts';
import { startService } from './testing/startService.ts';

const origin = 'https://backend.example';
const MiB = 1024 * 1024;
let stop: (() => void) | undefined;

afterEach(() => {
  stop?.();
  vi.restoreAllMocks();
});

async function start(answer: RequestListener) {
  const service = await startService(answer);
  stop = service.stop;
  return createEdgeApiTransport({ origin, fetchImpl: service.fetch });
}

const health = { path: '/functions/v1/health', method: 'GET', headers: {} };
const clip = {
  path: '/functions/v1/clip-playback?kind=clip&id=00000000-0000-4000-8000-00000000000a',
  method: 'GET',
  headers: { authorization: 'Bearer a' },
};

test('hands over the answer and only the headers that pages may see', async () => {
  const seen: (IncomingMessage['headers'] | string)[] = [];
  const send = await start(async (request, response) => {
    seen.push(request.headers, `${request.method} ${request.url} ${await text(request)}`);
    response.writeHead(404, { 'set-cookie': 'a=b', 'x-request-id': '7', 'content-type': 'text/plain' }).end('ü');
  });
  const path = '/functions/v1/registration-gateway';
  const request = { path, method: 'POST', headers: { Apikey: 'key' }, bodyBase64: 'w7w=' };
  expect(await send(request, 'Corvela/1.0')).toEqual({
    ok: true,
    status: 404,
    headers: { 'content-type': 'text/plain', 'x-request-id': '7' },
    bodyBase64: 'w7w=',
  });
  expect(seen).toEqual([
    expect.objectContaining({ apikey: 'key', 'user-agent': 'Corvela/1.0' }),
    'POST /functions/v1/registration-gateway ü',
  ]);
});

const reply =
  (status: number, headers: Record<string, string>, size = 1): RequestListener =>
  (_request, response) =>
    void response.writeHead(status, headers).end(Buffer.alloc(size));

test.each<[string, RequestListener, object, object]>([
  ['a redirect', reply(302, { location: '/functions/v1/health' }), health, { code: 'NETWORK_ERROR' }],
  ['a broken line', (_request, response) => response.destroy(), health, { code: 'NETWORK_ERROR' }],
  ['5 MiB', reply(200, {}, 5 * MiB), health, { code: 'RESPONSE_TOO_LARGE' }],
  ['a header that is too long', reply(200, { link: 'a'.repeat(8193) }), health, { code: 'NETWORK_ERROR' }],
  ['a long clip', reply(200, { 'content-type': 'video/mp4;a=b' }, 5 * MiB), clip, { ok: true }],
  ['JSON in place of a clip', reply(200, { 'content-type': 'application/json' }), clip, { code: 'NETWORK_ERROR' }],
  ['a missing clip', reply(404, { 'content-type': 'application/json' }), clip, { status: 404 }],
  ['a long error about a clip', reply(500, {}, 5 * MiB), clip, { code: 'RESPONSE_TOO_LARGE' }],
])('answers %s', async (_, answer, request, expected) => {
  const send = await start(answer);
  expect(await send(request, '')).toMatchObject(expected);
});

test('gives up on an answer that stalls', async () => {
  const time = new AbortController();
  const timeout = vi.spyOn(AbortSignal, 'timeout').mockReturnValue(time.signal);
  const send = await start((_request, response) => {
    response.writeHead(200).write('a', () => time.abort());
  });
  expect(await send({ ...health, path: '/functions/v1/ai-translate' }, '')).toEqual({
    ok: false,
    code: 'REQUEST_TIMEOUT',
  });
  expect(timeout).toHaveBeenCalledWith(20_000);
});

const refused = { ok: false, code: 'RATE_LIMITED' };

test('makes 16 calls at once, two of them for clips', async () => {
  const answer = Promise.withResolvers<Response>();
  const send = createEdgeApiTransport({ origin, fetchImpl: () => answer.promise });
  const running = [send(clip, ''), send(clip, '')];
  expect(await send(clip, '')).toEqual(refused);
  for (let count = 2; count < 16; count += 1) running.push(send(health, ''));
  expect(await send(health, '')).toEqual(refused);
  answer.reject(new Error('offline'));
  expect(await Promise.all(running)).toContainEqual({ ok: false, code: 'NETWORK_ERROR' });
  expect(await send(health, '')).not.toEqual(refused);
});

test('makes 120 calls a minute', async () => {
  let time = 0;
  const fetchImpl = async () => new Response(null, { status: 204 });
  const send = createEdgeApiTransport({ origin, fetchImpl, now: () => time });
  for (let count = 0; count < 120; count += 1) expect(await send(health, '')).toMatchObject({ ok: true });
  time = 59_999;
  expect(await send(health, '')).toEqual(refused);
  time = 60_000;
  expect(await send(health, '')).toMatchObject({ ok: true });
});

test('refuses everything without a backend', async () => {
  for (const wrong of [undefined, 'http://backend.example', `${origin}/`, 'https://Backend.example']) {
    const send = createEdgeApiTransport({ origin: wrong });
    expect(await send(null, '')).toEqual({ ok: false, code: 'API_NOT_CONFIGURED' });
  }
});
