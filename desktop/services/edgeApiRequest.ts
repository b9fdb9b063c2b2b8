import { EDGE_ROUTES, type EdgeRoute } from '../contract/edgeRoutes.ts';
import { hasControlCharacter, hasOnlyKeys, isRecord, isText } from '../contract/exchanges/reader.ts';
import { TransportFailure } from './TransportFailure.ts';

/** A page's call of a serverless function, found to be in order. */
export interface EdgeCall {
  route: EdgeRoute;
  /** With its query. */
  path: string;
  method: 'GET' | 'POST';
  headers: Headers;
  body: Buffer;
}

const longestPath = 2200;
const longestQuery = 2048;
const longestHeaders = 32 * 1024;
const longestValues: Record<string, number> = { authorization: 16_392, apikey: 8192 };
const longestOtherValue = 1024;
const headerValue = /^[ -~\x80-\xff]*$/;
const token = /^Bearer [\w.-]+$/;

/** Fails with a `TransportFailure` whose code tells what is wrong. */
export function parseEdgeApiRequest(payload: unknown): EdgeCall {
  if (!isRecord(payload) || !hasOnlyKeys(payload, 'path', 'method', 'headers', 'bodyBase64'))
    throw new TransportFailure('INVALID_REQUEST');
  const { path, method } = payload;
  if (method !== 'GET' && method !== 'POST') throw new TransportFailure('METHOD_NOT_ALLOWED');
  if (!isText(path, longestPath) || /[\\#\s]/.test(path) || hasControlCharacter(path))
    throw new TransportFailure('PATH_NOT_ALLOWED');
  const route = findRoute(path, method);
  const headers = readHeaders(payload.headers, route);
  const body = readBody(payload.bodyBase64, route);
  if (method === 'GET' && body.length) throw new TransportFailure('INVALID_REQUEST');
  if (route.needsToken && !token.test(headers.get('authorization') ?? ''))
    throw new TransportFailure('HEADERS_NOT_ALLOWED');
  return { route, path, method, headers, body };
}

function findRoute(path: string, method: 'GET' | 'POST'): EdgeRoute {
  const [, name = '', query = ''] = /^\/functions\/v1\/([^?]*)(.*)$/.exec(path) ?? [];
  const route = EDGE_ROUTES.get(name);
  if (!route || Buffer.byteLength(query) > longestQuery || /%(?![\da-f]{2})/i.test(query))
    throw new TransportFailure('PATH_NOT_ALLOWED');
  if (route.method && method !== route.method) throw new TransportFailure('METHOD_NOT_ALLOWED');
  if (!route.takesQuery(query, method)) throw new TransportFailure('PATH_NOT_ALLOWED');
  return route;
}

function readHeaders(value: unknown, { requestHeaders }: EdgeRoute): Headers {
  if (!isRecord(value)) throw new TransportFailure('HEADERS_NOT_ALLOWED');
  const headers = new Headers();
  let size = 0;
  for (const [givenName, text] of Object.entries(value)) {
    const name = givenName.toLowerCase();
    const isAllowed = requestHeaders.includes(name) && !headers.has(name);
    if (!isAllowed || !isText(text, longestValues[name] ?? longestOtherValue) || !headerValue.test(text))
      throw new TransportFailure('HEADERS_NOT_ALLOWED');
    size += Buffer.byteLength(name + text);
    headers.set(name, text);
  }
  if (size > longestHeaders) throw new TransportFailure('HEADERS_NOT_ALLOWED');
  return headers;
}

function readBody(value: unknown, { longestRequest }: EdgeRoute): Buffer {
  if (value === undefined) return Buffer.alloc(0);
  if (!isText(value)) throw new TransportFailure('INVALID_REQUEST');
  if (value.length > 4 * Math.ceil(longestRequest / 3)) throw new TransportFailure('BODY_TOO_LARGE');
  const body = Buffer.from(value, 'base64');
  // Node takes much for base64 that the standard doesn't know.
  if (body.toString('base64') !== value) throw new TransportFailure('INVALID_REQUEST');
  if (body.length > longestRequest) throw new TransportFailure('BODY_TOO_LARGE');
  return body;
}
