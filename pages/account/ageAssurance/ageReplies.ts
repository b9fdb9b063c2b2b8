import { serverClock } from '#core/backend/serverClock.ts';
import { buildSettings } from '#core/config/buildSettings.ts';
import { isUuid } from '#core/values/isUuid.ts';

export type AgeReply = Readonly<Record<string, unknown>>;

const states = ['verified', 'verification_required', 'restricted', 'unavailable'] as const;

/** Where somebody stands with the official check of their age. */
export interface AgeStatus {
  readonly status: (typeof states)[number];
  /** The backend's code. */
  readonly reason: string;
  /** Whether the person can prove their age now. */
  readonly isAvailable: boolean;
  readonly verifiedUntil: string | null;
  /** They hand in a file instead of visiting the portal. */
  readonly takesFile: boolean;
}

const reasonPattern = /^[\w:-]{1,100}$/;
/** A quarter of an hour, and a second, as the backend's time is known no better. */
const longestChallengeMs = 901_000;
const longestAddress = 2048;
const { VITE_AGE_PORTAL_HOST: portalHost } = buildSettings;

const timeUntil = (time: unknown): number =>
  typeof time === 'string' ? Date.parse(time) - serverClock.now() : Number.NaN;

/** Nothing for a record that contradicts itself. */
export function readAgeStatus(reply: AgeReply): AgeStatus | undefined {
  const { reason, available, verifiedUntil, delivery } = reply;
  const status = states.find(state => state === reply.status);
  if (!status || typeof available !== 'boolean' || typeof reason !== 'string' || !reasonPattern.test(reason)) {
    return undefined;
  }
  const takesFile = delivery === 'upload';
  if (delivery !== undefined && !(takesFile && available)) return undefined;
  if (status === 'restricted' && available) return undefined;
  const record = { status, reason, isAvailable: available, takesFile };
  if (status !== 'verified') return verifiedUntil === null ? { ...record, verifiedUntil } : undefined;
  const isCertain = available && reason === 'ALLOWED' && timeUntil(verifiedUntil) > 0;
  return isCertain ? { ...record, verifiedUntil: String(verifiedUntil) } : undefined;
}

/** Answers the id under which the proof is expected, for as long as it is. */
export function readChallenge({ status, challengeId, expiresAt }: AgeReply): string | undefined {
  const left = timeUntil(expiresAt);
  const isOpen = status === 'pending' && left > 0 && left <= longestChallengeMs;
  return isOpen && isUuid(challengeId) ? challengeId : undefined;
}

/** Only the official portal is ever opened, whatever the backend names. */
export function readPortalAddress(reply: AgeReply): string | undefined {
  const { authorizationUrl: address } = reply;
  if (!readChallenge(reply) || typeof address !== 'string' || address.length > longestAddress) return undefined;
  const url = URL.parse(address);
  const isPortal = url?.protocol === 'https:' && [portalHost, `www.${portalHost}`].includes(url.host);
  return isPortal && !url.username && !url.password && !address.includes('#') ? address : undefined;
}
