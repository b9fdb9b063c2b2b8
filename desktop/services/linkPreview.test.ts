/*
 * Runs both ways of asking for a preview against a real HTTP server on this machine: the hosted
 * one through a `fetch` that is led there, the local one through an environment that names the
 * server. The tests cover the form of the requests, replies that must come out as unavailable,
 * payloads that must not cause a request, and the local transport's launch settings and limit.
 * `start` leaves the server's stop function in a shared variable for the hook after each test.
 */
import type { RequestListener } from 'node:http';
import { text } from 'node:stream/consumers';
import { afterEach, expect, test, vi } from 'vitest';
import { createLocalLinkPreviewTransport, resolveHostedLinkPreview } from './linkPreview.ts';
import { startService } from './testing/startService.ts';

/**
 * The scheme is in capitals because the check ignores case and the address has to arrive as it was
 * written.
 */
const url = 'HTTPS://example.com/';
const accessToken = 'a.b-c.d_e';
const unavailable = { status: 'UNAVAILABLE' };
const json = { 'content-type': 'application/json; charset=utf-8' };
let stop: (() => void) | undefined;

afterEach(() => stop?.());

/**
 * Holds one server at a time: a second start within a test would lose the first one's stop
 * function.
 */
async function start(answer: RequestListener) {
  const service = await startService(answer);
  stop = service.stop;
  const environment = {
    ZUVAN_ISOLATED_LOCAL_BUILD: '1',
    ZUVAN_LOCAL_UNFURL_ORIGIN: service.origin,
    ZUVAN_LOCAL_UNFURL_TOKEN: 'a0'.repeat(32),
  };
  return { ...service, environment };
}

test('asks either service in its way and hands over what it says', async () => {
  const asked: string[] = [];
  const { fetch, environment } = await start(async (request, response) => {
    asked.push(`${request.url} ${request.headers.authorization} ${await text(request)}`);
    // "Ü" takes two bytes in UTF-8, so the title is right only if the reply is decoded as such.
    response.writeHead(200, json).end('{"title":"Ü"}');
  });
  expect(await resolveHostedLinkPreview({ url, accessToken }, fetch)).toEqual({ title: 'Ü' });
  expect(await createLocalLinkPreviewTransport(environment)({ url })).toEqual({ title: 'Ü' });
  expect(asked).toEqual([
    `/api/link-preview Bearer ${accessToken} {"url":"${url}"}`,
    `/v1/link-preview Bearer ${'a0'.repeat(32)} {"url":"${url}"}`,
  ]);
});

// The long reply is valid JSON of 369,999 letters and two quotes, 370,001 bytes and so one above
// the limit. The page is valid JSON too and fails by its type alone. The redirect makes the hosted
// fetch fail, while the local way turns down its status.
test.each<[string, RequestListener]>([
  ['a page', (_request, response) => response.writeHead(200, { 'content-type': 'text/html' }).end('{}')],
  ['nothing', (_request, response) => response.writeHead(204).end()],
  ['a redirect', (_request, response) => response.writeHead(302, { ...json, location: '/' }).end('{}')],
  ['too much', (_request, response) => response.writeHead(200, json).end(`"${'a'.repeat(369_999)}"`)],
  ['half a text', (_request, response) => response.writeHead(200, json).end('{"status":')],
  ['a broken answer', (_request, response) => response.writeHead(200, json).write('{', () => response.destroy())],
])('has no preview for %s', async (_, answer) => {
  const { fetch, environment } = await start(answer);
  expect(await resolveHostedLinkPreview({ url, accessToken }, fetch)).toEqual(unavailable);
  expect(await createLocalLinkPreviewTransport(environment)({ url })).toEqual(unavailable);
});

// The long token has 4 + 7997 = 8001 characters and the long address 8 + 2041 = 2049, each one
// more than allowed.
test.each([
  null,
  { url },
  { url, accessToken, more: 1 },
  { url, accessToken: 'a.b' },
  { url, accessToken: `a.b.${'c'.repeat(7997)}` },
  { url: 'ftp://example.com/', accessToken },
  { url: `https://${'a'.repeat(2041)}`, accessToken },
])('asks nobody about a wrong request (%#)', async payload => {
  // Its undefined answer would end as unavailable too, so only the check that it wasn't called
  // proves that the payload was refused beforehand.
  const ask = vi.fn();
  expect(await resolveHostedLinkPreview(payload, ask)).toEqual(unavailable);
  expect(ask).not.toHaveBeenCalled();
});

test('asks the local service only as the launch allows, and four times at once', async () => {
  const answers: (() => void)[] = [];
  const { environment, origin } = await start(
    (_request, response) => void answers.push(() => void response.writeHead(200, json).end('{}')),
  );
  // Each change breaks one condition. The slash and `localhost` still lead to the same server but
  // aren't in the required form, and the token must be in lower case.
  for (const change of [
    { ZUVAN_ISOLATED_LOCAL_BUILD: '0' },
    { ZUVAN_LOCAL_UNFURL_ORIGIN: `${origin}/` },
    { ZUVAN_LOCAL_UNFURL_ORIGIN: origin.replace('127.0.0.1', 'localhost') },
    { ZUVAN_LOCAL_UNFURL_TOKEN: 'A0'.repeat(32) },
  ])
    expect(await createLocalLinkPreviewTransport({ ...environment, ...change })({ url })).toEqual(unavailable);

  const ask = createLocalLinkPreviewTransport(environment);
  expect(await ask({ url, accessToken })).toEqual(unavailable);
  // A place is taken before the first await, so the fifth call is refused even though no request
  // may have reached the server yet.
  const running = Array.from({ length: 4 }, () => ask({ url }));
  expect(await ask({ url })).toEqual(unavailable);
  // Answering before all four have arrived would leave the later ones without a reply.
  await vi.waitUntil(() => answers.length === 4);
  for (const answer of answers) answer();
  expect(await Promise.all(running)).toEqual([{}, {}, {}, {}]);
});
