/*
 * Asks for a link's preview in one of two ways, at the service's site or at a loopback address,
 * and gives one frozen value for every failure. Both ways check the payload first, then send the
 * address with a bearer token, under one time limit for the request and its reply. Both end in
 * `readPreview`, which checks the type, limits the length and parses.
 */
import { once } from 'node:events';
import { type IncomingMessage, request } from 'node:http';
import { Readable } from 'node:stream';
import { net } from 'electron';
import { hasOnlyKeys, isRecord, isText } from '../contract/exchanges/reader.ts';
import type { LinkPreview } from '../contract/exchanges/serviceExchanges.ts';
import { serviceDomain } from '../contract/serviceDomain.ts';
import { isAccessToken } from '../signIn/accessToken.ts';
import { readBody } from './readBody.ts';

const longestToken = 8000;
const longestReply = 370_000;
const mostLocalRequests = 4;

/** Every failure looks the same to a page: it shows the plain link then. */
const unavailable: LinkPreview = Object.freeze({ status: 'UNAVAILABLE' });

const isPreviewAddress = (value: unknown) => isText(value, 2048) && /^https?:\/\//i.test(value);

/** Asks the service's own site on behalf of the person who is signed in. */
export async function resolveHostedLinkPreview(payload: unknown, fetchImpl = net.fetch): Promise<LinkPreview> {
  if (!isRecord(payload) || !hasOnlyKeys(payload, 'url', 'accessToken')) return unavailable;
  const { url, accessToken } = payload;
  if (!isPreviewAddress(url) || !isAccessToken(accessToken, longestToken)) return unavailable;
  const signal = AbortSignal.timeout(11_000);
  try {
    const response = await fetchImpl(`https://${serviceDomain}/api/link-preview`, {
      method: 'POST',
      headers: { authorization: `Bearer ${accessToken}`, 'content-type': 'application/json' },
      body: JSON.stringify({ url }),
      credentials: 'omit',
      redirect: 'error',
      signal,
    });
    // Any 2xx status passes here, and a 204 then fails for want of a content type. The await
    // brings a reply that breaks off or isn't JSON to the catch.
    return response.ok ? await readPreview(response, signal) : unavailable;
  } catch {
    return unavailable;
  }
}

/** For developers: asks a service on this machine, if the launch names one. */
export function createLocalLinkPreviewTransport(environment: NodeJS.ProcessEnv) {
  const { ZUVAN_ISOLATED_LOCAL_BUILD, ZUVAN_LOCAL_UNFURL_ORIGIN = '', ZUVAN_LOCAL_UNFURL_TOKEN = '' } = environment;
  // Worked out once, so later changes to the environment have no effect. Comparing with the parsed
  // origin refuses ports that the pattern lets through: 99999 doesn't parse, and 80 is dropped
  // from the origin as the default.
  const isEnabled =
    ZUVAN_ISOLATED_LOCAL_BUILD === '1' &&
    /^http:\/\/127\.0\.0\.1:\d+$/.test(ZUVAN_LOCAL_UNFURL_ORIGIN) &&
    URL.parse(ZUVAN_LOCAL_UNFURL_ORIGIN)?.origin === ZUVAN_LOCAL_UNFURL_ORIGIN &&
    /^[\da-f]{64}$/.test(ZUVAN_LOCAL_UNFURL_TOKEN);
  let running = 0;

  return async (payload: unknown): Promise<LinkPreview> => {
    if (!isEnabled || running >= mostLocalRequests) return unavailable;
    if (!isRecord(payload) || !hasOnlyKeys(payload, 'url') || !isPreviewAddress(payload.url)) return unavailable;
    // Counted before anything is awaited, so calls made together can't exceed the limit. Each
    // counted call is given back in the finally, or four failures would close this way for good.
    running += 1;
    try {
      return await askLocalService(ZUVAN_LOCAL_UNFURL_ORIGIN, ZUVAN_LOCAL_UNFURL_TOKEN, JSON.stringify(payload));
    } catch {
      return unavailable;
    } finally {
      running -= 1;
    }
  };
}

async function askLocalService(origin: string, token: string, body: string): Promise<LinkPreview> {
  const signal = AbortSignal.timeout(3900);
  // `agent: false` gives the request a connection of its own that no pool keeps. A reply with more
  // than 4096 bytes of headers makes it fail.
  const question = request(`${origin}/v1/link-preview`, {
    method: 'POST',
    agent: false,
    maxHeaderSize: 4096,
    signal,
    headers: {
      authorization: `Bearer ${token}`,
      'content-type': 'application/json',
      'content-length': Buffer.byteLength(body),
    },
  });
  // One that comes after the answer has begun reaches whoever reads it.
  question.on('error', () => {});
  question.end(body);
  try {
    // `once` rejects if the request fails before an answer, also when the time limit aborts it.
    const [answer] = (await once(question, 'response')) as [IncomingMessage];
    const { statusCode, headers } = answer;
    // Node's `request` follows no redirects, so a 302 ends here.
    if (statusCode !== 200) return unavailable;
    const type = headers['content-type'] ?? '';
    // Wrapped as a web response so that both ways share one reader, which needs no header but the
    // type. Without the await, the finally would destroy the request before the body is read.
    return await readPreview(new Response(Readable.toWeb(answer), { headers: { 'content-type': type } }), signal);
  } finally {
    question.destroy();
  }
}

/**
 * Comparing only the beginning lets "application/json; charset=utf-8" through.
 */
async function readPreview(response: Response, signal: AbortSignal): Promise<LinkPreview> {
  if (!response.headers.get('content-type')?.startsWith('application/json')) return unavailable;
  // Decoded after all chunks are joined, so a character split between two chunks stays whole.
  return JSON.parse((await readBody(response, longestReply, signal)).toString());
}
