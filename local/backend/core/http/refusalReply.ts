import { Refusal } from '../schema.ts';
import type { Reply } from './exchange.ts';

/** Each service words its errors in its own way, and its part of the client reads only that. */
export function refusalReply(service: string, error: unknown, isSignedIn: boolean): Reply {
  if (!(error instanceof Refusal)) {
    console.error('The local backend failed:', error);
    return refusalReply(service, new Refusal(500, 'XX000', String(error)), isSignedIn);
  }
  const { code, message, details, hint } = error;
  const status = code === '42501' && !isSignedIn ? 401 : error.status;
  switch (service) {
    case 'auth':
      return { status, body: { code, message }, headers: { 'x-supabase-api-version': '2024-01-01' } };
    case 'storage':
      // What is wrong stands in the body alone.
      return { status: status < 500 ? 400 : status, body: { statusCode: String(status), error: code, message } };
    case 'functions':
      // `fail('TOO_LATE')` answers that word as the code, which is what callers of functions look at.
      return { status, body: { code: code === 'P0001' ? message : code, message } };
    default:
      return { status, body: { code, message, details, hint } };
  }
}
