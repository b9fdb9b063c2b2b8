import { statements } from './statements.ts';

/**
 * What a request asks of the database, as far as that decides what may become of it on a bad line:
 *
 * - a `reading` changes nothing, and may be asked any number of times;
 * - a `statement` says how something is to be: it may be said again, and of two the last one has to stand;
 * - a `change` is any other. It may be made twice if it is sent twice.
 *
 * Accounts, files and most serverless functions are nothing of that kind: whoever asks for those knows what to do.
 */
export type RequestKind = 'reading' | 'statement' | 'change';

const functions = '/functions/v1/';
/** Lets somebody into a room, as often as they ask. */
const admission = 'livekit-token';
/** The serverless functions that do something which people can look for. Others only hand something out, as often as asked. */
const deeds = new Set(['account-deletion', 'age-assurance', 'livekit-moderation', 'resend-email-verification']);
const procedures = '/rest/v1/rpc/';
const tables = '/rest/v1/';
const readings =
  /^(can|check|count|discover|estimate|get|list|lookup|read|search)_|^resolve_(incoming|mention|public|zuvan)_|_counts$/;

export function kindOfRequest(
  input: RequestInfo | URL,
  { method = 'GET', body }: RequestInit = {},
): RequestKind | undefined {
  // The body of a request object can be sent only once.
  const address = input instanceof Request ? null : URL.parse(input);
  if (!address) return undefined;
  const { pathname } = address;
  if (pathname === '/auth/v1/user') return method === 'GET' ? 'reading' : undefined;
  if (pathname.startsWith('/storage/v1/object/sign/')) return method === 'POST' ? 'reading' : undefined;
  if (pathname === functions + admission) return 'reading';
  if (pathname.startsWith(functions)) return deeds.has(pathname.slice(functions.length)) ? 'change' : undefined;
  if (!pathname.startsWith(tables)) return undefined;
  if (method === 'GET' || method === 'HEAD') return 'reading';
  if (!pathname.startsWith(procedures)) return isStatement(method, address.searchParams, body) ? 'statement' : 'change';
  const procedure = pathname.slice(procedures.length);
  return readings.test(procedure) ? 'reading' : statements.has(procedure) ? 'statement' : 'change';
}

/** Of rows. What is asked for in return would be missing the second time where the first has taken the rows away. */
function isStatement(method: string, filters: URLSearchParams, body: unknown): boolean {
  if (method === 'POST') return filters.has('on_conflict');
  if (method === 'DELETE') return !filters.has('select');
  const written = typeof body === 'string' ? Object.keys(JSON.parse(body)) : [];
  return !written.some(column => filters.has(column));
}
