import { createServerClock } from '#core/backend/serverClock.ts';
import { isRecord } from '#core/values/isRecord.ts';

/** What stands readable in a token, in seconds since 1970. */
export interface VoiceTokenClaims {
  readonly exp: number | undefined;
  readonly nbf: number | undefined;
  readonly iat: number | undefined;
}

/** Larger numbers are milliseconds by mistake. */
const latest = 10 ** 10;
/** Computers' clocks differ. */
const toleratedSeconds = 60;

export function decodeVoiceTokenClaims(token: string): VoiceTokenClaims | undefined {
  const parts = token.split('.');
  if (parts.length !== 3 || parts.some(({ length }) => length < 1 || length > 8192)) return;
  try {
    const bytes = Uint8Array.from(atob(parts[1]!.replaceAll('-', '+').replaceAll('_', '/')), letter =>
      letter.charCodeAt(0),
    );
    const claims: unknown = JSON.parse(new TextDecoder().decode(bytes));
    if (!isRecord(claims)) return;
    const readTime = (time: unknown) => (Number.isSafeInteger(time) ? (time as number) : undefined);
    return { exp: readTime(claims.exp), nbf: readTime(claims.nbf), iat: readTime(claims.iat) };
  } catch {
    return;
  }
}

function classifyVoiceTokenFreshness(
  claims: VoiceTokenClaims | undefined,
  nowMs: number,
): 'fresh' | 'expired' | 'not-yet-valid' | 'malformed' {
  const times = [claims?.exp, claims?.iat, claims?.nbf].filter(time => time !== undefined);
  if (claims?.exp === undefined || times.some(time => time <= 0 || time >= latest)) return 'malformed';
  const now = Math.floor(nowMs / 1000);
  if ((claims.nbf ?? 0) > now + toleratedSeconds) return 'not-yet-valid';
  return now >= claims.exp ? 'expired' : 'fresh';
}

/** Whether one can still connect with it. What has another form than usual is judged by its date alone. */
export function isVoiceTokenUsable(token: string, expiresAt: string, nowMs: number): boolean {
  if (!(Date.parse(expiresAt) > nowMs)) return false;
  return token.split('.').length !== 3 || classifyVoiceTokenFreshness(decodeVoiceTokenClaims(token), nowMs) === 'fresh';
}

const clock = createServerClock(() => Date.now());
const learnTime = clock.follow();

/** What time it is where credentials are issued, as the latest of them says. This computer's clock may be minutes off. */
export const credentialTime = clock.now;

/** The same for one that has just been issued, which also tells the time. */
export function isNewVoiceTokenUsable(token: string, expiresAt: string): boolean {
  const { iat, nbf } = decodeVoiceTokenClaims(token) ?? {};
  const issuedAt = iat ?? nbf ?? 0;
  if (issuedAt > 0 && issuedAt < latest) learnTime(new Date(issuedAt * 1000).toISOString());
  return isVoiceTokenUsable(token, expiresAt, credentialTime());
}
