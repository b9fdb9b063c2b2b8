import { isRecord } from '../../values/isRecord.ts';

const longestToken = 16_384;
const longestPayload = 8_192;

/** What an access token says about its sign-in. Read, not verified: the server does that. */
export function readTokenClaims(token: unknown): Record<string, unknown> | null {
  if (typeof token !== 'string' || token.length > longestToken) return null;
  const payload = /^[^.]+\.([\w-]+)\.[^.]+$/.exec(token)?.[1];
  if (!payload || payload.length > longestPayload) return null;
  try {
    const binary = atob(payload.replaceAll('-', '+').replaceAll('_', '/'));
    const bytes = Uint8Array.from(binary, character => character.charCodeAt(0));
    const claims: unknown = JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes));
    return isRecord(claims) ? claims : null;
  } catch {
    return null;
  }
}

/** The same for all tokens of one sign-in, refreshed ones included. */
export function readSessionIdentity(token: unknown): string | null {
  const id = readTokenClaims(token)?.session_id;
  return typeof id === 'string' && id ? id : null;
}
