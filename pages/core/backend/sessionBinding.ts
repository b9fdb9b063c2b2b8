import { readSessionIdentity, readTokenClaims } from './session/accessToken.ts';

/** Tells one sign-in from every other: the JSON text of issuer, user id and session id. */
export type AuthSessionBindingKey = string;

export interface SessionWithToken {
  user: { id: string };
  access_token: string;
}

const uuid = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;
const longestIssuer = 2_048;

/** Work that belongs to an account captures this key before it waits and compares it afterwards. */
export function getAuthSessionBindingKey(session: SessionWithToken): AuthSessionBindingKey | null {
  const userId = session.user.id;
  if (!uuid.test(userId)) return null;
  const { sub, session_id: sessionId, iss: issuer } = readTokenClaims(session.access_token) ?? {};
  if (sub !== userId || typeof sessionId !== 'string' || !uuid.test(sessionId)) return null;
  return isIssuer(issuer) ? JSON.stringify([issuer, userId, sessionId]) : null;
}

/** `userId:sessionId`. Never compare it with a binding key. */
export function getAccountSessionKey(session: SessionWithToken | null | undefined): string | null {
  const sessionId = readSessionIdentity(session?.access_token);
  return session?.user.id && sessionId ? `${session.user.id}:${sessionId}` : null;
}

function isIssuer(value: unknown): value is string {
  if (typeof value !== 'string' || !value || value.length > longestIssuer || value !== value.trim()) return false;
  const address = URL.parse(value);
  if (!address || address.username || address.password || address.search || address.hash) return false;
  const local = ['localhost', '127.0.0.1', '[::1]'].includes(address.hostname);
  return address.protocol === 'https:' || (address.protocol === 'http:' && local);
}
