import { type EdgeApiFailure, edgeApiFailures } from '#contract/edgeApi.ts';
import { type EdgeRoute, usualEdgeRoute } from '#contract/edgeRoutes.ts';
import { decodeBase64 } from '../../values/base64.ts';
import { isRecord } from '../../values/isRecord.ts';
import { EdgeRouteError } from './edgeRouteError.ts';

const mostHeaders = 32;
const longestHeaderName = 128;
const longestHeaderValue = 8_192;
const withoutBody = [204, 205, 304];

/** Turns the host's reply into the response that the page asked for. A malformed one never becomes a response. */
export function parseBridgedFunctionResponse(reply: unknown, route: EdgeRoute): Response {
  const invalid = new EdgeRouteError('INVALID_RESPONSE');
  if (!isRecord(reply)) throw invalid;
  const { ok, code, status, bodyBase64 } = reply;
  if (ok === false) throw isKnownFailure(code) ? new EdgeRouteError(code) : invalid;
  if (ok !== true || !isStatus(status) || typeof bodyBase64 !== 'string') throw invalid;
  const headers = readHeaders(reply.headers, route.replyHeaders);
  const { longest, types } = (status === 200 ? route : usualEdgeRoute).success;
  const body = decodeBase64(bodyBase64, longest);
  if (!headers || !body) throw invalid;
  if (types) {
    if (!body.length || !types.includes(headers.get('content-type')?.split(';')[0] ?? '')) throw invalid;
    headers.set('content-length', String(body.length));
  }
  if (!withoutBody.includes(status)) return new Response(body, { status, headers });
  if (body.length) throw invalid;
  return new Response(null, { status, headers });
}

const isKnownFailure = (code: unknown): code is EdgeApiFailure => edgeApiFailures.some(known => known === code);

const isStatus = (status: unknown): status is number =>
  Number.isInteger(status) && Number(status) >= 200 && Number(status) <= 599;

function readHeaders(value: unknown, known: readonly string[]): Headers | null {
  if (!isRecord(value)) return null;
  const entries = Object.entries(value);
  if (entries.length > mostHeaders) return null;
  const headers = new Headers();
  for (const [name, text] of entries) {
    if (typeof text !== 'string' || name.length > longestHeaderName || text.length > longestHeaderValue) return null;
    if (!known.includes(name.toLowerCase())) continue;
    try {
      headers.set(name, text);
    } catch {
      return null;
    }
  }
  return headers;
}
