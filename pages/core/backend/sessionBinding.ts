import { isUuid } from '../values/isUuid.ts';
import { readSessionIdentity, readTokenClaims } from './session/accessToken.ts';

declare const kind: unique symbol;

/** Tells one sign-in from every other: the JSON text of issuer, user id and session id. */
export type AuthSessionBindingKey = string & { readonly [kind]: 'binding' };

/** The same in a form that the settings use: `userId:sessionId`. The compiler keeps the two apart. */
export type AccountSessionKey = string & { readonly [kind]: 'account' };

export interface SessionWithToken {
  user: { id: string };
  access_token: string;
}

const longestIssuer = 2_048;

/** Work that belongs to an account captures this key before it waits and compares it afterwards. */
export function getAuthSessionBindingKey(session: SessionWithToken): AuthSessionBindingKey | null {
  const userId = session.user.id;
  if (!isUuid(userId)) return null;
  const { sub, session_id: sessionId, iss: issuer } = readTokenClaims(session.access_token) ?? {};
  if (sub !== userId || !isUuid(sessionId)) return null;
  return isIssuer(issuer) ? (JSON.stringify([issuer, userId, sessionId]) as AuthSessionBindingKey) : null;
}

export function getAccountSessionKey(session: SessionWithToken | null | undefined): AccountSessionKey | null {
  const sessionId = readSessionIdentity(session?.access_token);
  return session?.user.id && sessionId ? (`${session.user.id}:${sessionId}` as AccountSessionKey) : null;
}

/** The session has passed its account's second factor. */
export const hasSecondLevel = ({ access_token }: Pick<SessionWithToken, 'access_token'>): boolean =>
  readTokenClaims(access_token)?.aal === 'aal2';

function isIssuer(value: unknown): value is string {
  if (typeof value !== 'string' || !value || value.length > longestIssuer || value !== value.trim()) return false;
  const address = URL.parse(value);
  if (!address || address.username || address.password || address.search || address.hash) return false;
  const local = ['localhost', '127.0.0.1', '[::1]'].includes(address.hostname);
  return address.protocol === 'https:' || (address.protocol === 'http:' && local);
}
