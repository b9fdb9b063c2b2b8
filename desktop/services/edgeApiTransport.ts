/*
 * Sends a page's request to one fixed backend and turns the outcome, good or bad, into a plain
 * reply object. The returned function parses the payload, admits the call, fetches, then filters
 * the headers and reads the body under a limit. A step that gives up throws, and the outer catch
 * turns that into a code. The running calls and the window's count belong to one transport, so
 * calls that should count together have to go through the same one.
 */
import { net } from 'electron';
import type { EdgeApiResponse } from '../contract/edgeApi.ts';
import { type EdgeRoute, usualEdgeRoute } from '../contract/edgeRoutes.ts';
import { isBackendOrigin } from './edgeApiOrigin.ts';
import { type EdgeCall, parseEdgeApiRequest } from './edgeApiRequest.ts';
import { readBody } from './readBody.ts';
import { TransportFailure } from './TransportFailure.ts';

interface Options {
  /** Without a backend every call is refused. */
  origin: string | undefined;
  fetchImpl?: typeof net.fetch;
  now?(): number;
}

const mostAtOnce = 16;
const mostPerWindow = 120;
const windowLength = 60_000;
const longestHeaderValue = 8192;
const longestHeaders = 32 * 1024;

/** Calls the backend's serverless functions for the page of an installed application. Never fails. */
export function createEdgeApiTransport({ origin, fetchImpl = net.fetch, now = Date.now }: Options) {
  const backend = isBackendOrigin(origin) ? origin : null;
  const running = new Set<EdgeCall>();
  let admitted = 0;
  let windowStart = now();

  function admit(call: EdgeCall) {
    const time = now();
    // A fixed window, not a sliding one: 120 calls admitted at second 59 don't keep another 120
    // from passing at second 60. A clock that was set back starts a new window too, as the old
    // count would otherwise hold until the clock caught up.
    if (time >= windowStart + windowLength || time < windowStart) {
      admitted = 0;
      windowStart = time;
    }
    // Compares route objects by identity, so a route's own limit needs parsing to hand out the
    // same object each time.
    const alike = [...running].filter(({ route }) => route === call.route).length;
    if (running.size >= mostAtOnce || alike >= call.route.mostAtOnce || admitted >= mostPerWindow)
      throw new TransportFailure('RATE_LIMITED');
    // Nothing is awaited between the check and here, so two calls can't both take the last place.
    // A refused call throws earlier and uses up nothing.
    admitted += 1;
    running.add(call);
  }

  async function send(call: EdgeCall): Promise<EdgeApiResponse> {
    const { route, path, method, headers, body } = call;
    // Kept apart from `end`, so that the catch below can tell a timeout from other failures. It
    // covers reading the body as well.
    const timeout = AbortSignal.timeout(route.timeout);
    const end = new AbortController();
    const signal = AbortSignal.any([timeout, end.signal]);
    try {
      const response = await fetchImpl(backend + path, {
        method,
        headers,
        body: body.length ? body : null,
        credentials: 'omit',
        cache: 'no-store',
        redirect: 'error',
        signal,
      });
      return await readReply(response, route, signal);
    } catch (error) {
      throw timeout.aborted ? new TransportFailure('REQUEST_TIMEOUT') : error;
    } finally {
      // Whatever is left of a reply that wasn't wanted.
      end.abort();
      // Without this, 16 finished calls would block the transport for good.
      running.delete(call);
    }
  }

  return async (payload: unknown, userAgent: string): Promise<EdgeApiResponse> => {
    if (!backend) return { ok: false, code: 'API_NOT_CONFIGURED' };
    try {
      const call = parseEdgeApiRequest(payload);
      if (call.route.needsUserAgent && /^[ -~]{1,512}$/.test(userAgent)) call.headers.set('user-agent', userAgent);
      admit(call);
      // The await matters: a bare return would let a rejection get past this catch.
      return await send(call);
    } catch (error) {
      return { ok: false, code: error instanceof TransportFailure ? error.code : 'NETWORK_ERROR' };
    }
  };
}

async function readReply(response: Response, route: EdgeRoute, signal: AbortSignal): Promise<EdgeApiResponse> {
  const { status } = response;
  const isRedirect = response.redirected || (status >= 300 && status < 400);
  const headers = keepHeaders(response.headers, route.replyHeaders);
  // Only a 200 is held to the route's own length and types. Any other status, a 404 as well as a
  // 201, gets the usual ones.
  const { longest, types } = (status === 200 ? route : usualEdgeRoute).success;
  // Looks among the kept headers, so a route that limits types must also keep `content-type`.
  // "application/json; charset=utf-8" is compared as "application/json".
  const isExpected = !types || types.includes(headers['content-type']?.split(';')[0] ?? '');
  if (isRedirect || status < 200 || status > 599 || !isExpected) throw new TransportFailure('NETWORK_ERROR');
  const body = await readBody(response, longest, signal);
  return { ok: true, status, headers, bodyBase64: body.toString('base64') };
}

function keepHeaders(headers: Headers, names: readonly string[]): Record<string, string> {
  // `Headers` yields names in lower case, so the list must hold them that way.
  const kept = [...headers].filter(([name]) => names.includes(name));
  const isTooLong = kept.some(([, value]) => value.length > longestHeaderValue);
  if (isTooLong || Buffer.byteLength(kept.flat().join('')) > longestHeaders)
    throw new TransportFailure('NETWORK_ERROR');
  return Object.fromEntries(kept);
}
