import { isRecord } from '../../values/isRecord.ts';
import { readSessionIdentity, readTokenClaims } from './accessToken.ts';

export type SessionMode = 'desktop' | 'remembered-web' | 'temporary-web';

/** A sign-in as it is stored: the client's own session text and how long it may live here. Times are milliseconds. */
export interface RememberedSessionRecord {
  zuvanSessionVersion: 1;
  mode: SessionMode;
  value: string;
  startedAt: number;
  lastUsedAt: number;
  serverExpiresAt?: number;
}

const day = 86_400_000;
const clockTolerance = 60_000;

/**
 * Reads a stored text where `mode` is expected. Texts from before there were records are the client's session text
 * itself and become a record whose `value` is the whole text.
 */
export function parseSessionRecord(
  text: string | null,
  mode: SessionMode,
  now: number,
): RememberedSessionRecord | null {
  const stored = parseJson(text);
  if (text === null || !isRecord(stored)) return null;
  if (stored.zuvanSessionVersion === 1) return isSessionRecord(stored, mode) ? stored : null;
  const issuedAt = Number(readTokenClaims(stored.access_token)?.iat) * 1000;
  if (!Number.isSafeInteger(issuedAt) || issuedAt <= 0 || issuedAt > now + clockTolerance) return null;
  const lastUsedAt = Math.min(issuedAt, now);
  const signedInAt = mode === 'temporary-web' ? readSignInTime(stored.user) : Number.NaN;
  const startedAt = signedInAt > 0 && signedInAt <= lastUsedAt ? signedInAt : lastUsedAt;
  return { zuvanSessionVersion: 1, mode, value: text, startedAt, lastUsedAt };
}

function isSessionRecord(
  stored: Record<string, unknown>,
  mode: SessionMode,
): stored is Record<string, unknown> & RememberedSessionRecord {
  const { value, startedAt, lastUsedAt, serverExpiresAt } = stored;
  return (
    typeof value === 'string' &&
    value !== '' &&
    isTime(startedAt) &&
    isTime(lastUsedAt) &&
    startedAt <= lastUsedAt &&
    (serverExpiresAt === undefined || Number.isSafeInteger(serverExpiresAt)) &&
    (stored.mode === mode || stored.mode === 'temporary-web')
  );
}

/** When this device gives the sign-in up, whatever the server says later. */
export function localExpiryOf({ mode, startedAt, lastUsedAt, serverExpiresAt }: RememberedSessionRecord): number {
  const unused = {
    desktop: lastUsedAt + 90 * day,
    'remembered-web': lastUsedAt + 30 * day,
    'temporary-web': startedAt + day,
  };
  return Math.min(unused[mode], serverExpiresAt ?? Number.POSITIVE_INFINITY);
}

/** The sign-in that the client's session text belongs to. */
export function identityOf(sessionText: string): string | null {
  const session = parseJson(sessionText);
  return isRecord(session) ? readSessionIdentity(session.access_token) : null;
}

export function isSameSession(a: string, b: string): boolean {
  const identity = identityOf(a);
  return a === b || (identity !== null && identity === identityOf(b));
}

const isTime = (value: unknown): value is number => Number.isSafeInteger(value) && (value as number) >= 0;

const readSignInTime = (user: unknown) =>
  isRecord(user) && typeof user.last_sign_in_at === 'string' ? Date.parse(user.last_sign_in_at) : Number.NaN;

function parseJson(text: string | null): unknown {
  try {
    return JSON.parse(text ?? 'null');
  } catch {
    return null;
  }
}
