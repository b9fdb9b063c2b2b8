import type { BackendRequest, Reply } from '../backend/core/http/exchange.ts';
import type { Answer, Question } from './question.ts';

type Ask = (service: string, request: BackendRequest) => Promise<Reply>;

/** Takes a request of a page to the backend in the same form as one that came over the network. */
export async function answerRequest(
  { url, method, headers, body }: Extract<Question, { about: 'address' }>,
  ask: Ask,
): Promise<Answer> {
  const { pathname, searchParams: query } = new URL(url);
  const [service = '', _version, ...path] = pathname.split('/').filter(Boolean).map(decodeURIComponent);
  const reply = await ask(service, {
    method,
    route: `${method} ${pathname}`,
    path,
    query,
    headers: { 'user-agent': navigator.userAgent, ...Object.fromEntries(headers) },
    body: new Uint8Array(body ?? []),
  });
  const described = { status: reply.status, headers: reply.headers ?? {} };
  if (reply.body === undefined || method === 'HEAD') return [null, described];
  if (reply.body instanceof ReadableStream) return [reply.body, described];
  // A copy that can be given away: the original may be part of something larger.
  if (reply.body instanceof Uint8Array) return [new Uint8Array(reply.body).buffer, described];
  const type = { 'content-type': 'application/json; charset=utf-8' };
  return [JSON.stringify(reply.body), { ...described, headers: { ...type, ...reply.headers } }];
}
