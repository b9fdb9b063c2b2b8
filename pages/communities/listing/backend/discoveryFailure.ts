import { isRecord } from '#core/values/isRecord.ts';

export type DiscoveryCode =
  'UNAVAILABLE' | 'UNAUTHORIZED' | 'ACCOUNT_CHANGED' | 'TIMEOUT' | 'FORBIDDEN' | 'INVALID_RESPONSE';

export const refuseListing = (code: DiscoveryCode, message: string) => ({ ok: false, code, message }) as const;

/** Code, name and message of whatever went wrong. */
const wordsOf = (error: unknown): string => {
  const { code, name, message } = (isRecord(error) || error instanceof Error ? error : {}) as Record<string, unknown>;
  return [code, name, message].filter(Boolean).join(' ');
};

const reasons: readonly [signs: RegExp, description: string][] = [
  [/AUTH_REQUIRED|JWT|401/i, 'Sign in to join this community.'],
  [/DISCOVERY_COMMUNITY_UNAVAILABLE/i, 'This community is no longer available in Discovery.'],
  [/DISCOVERY_DEFAULT_ROLE_MISSING/i, 'This community is not ready to accept members yet.'],
  [/PGRST202|42883|function.*does not exist/is, 'Discovery is not available on this backend yet.'],
];

export function describeDiscoveryFailure(error: unknown, action: 'list' | 'join'): string {
  const words = wordsOf(error);
  const known = reasons.find(([signs]) => signs.test(words));
  if (known) return known[1];
  return action === 'list'
    ? 'Corvela could not load Discovery communities. Please try again.'
    : 'Corvela could not join or request access to this community.';
}

export function mapDiscoveryError(error: unknown, status?: number) {
  const words = wordsOf(error);
  if (/TimeoutError|AbortError|57014/.test(words) || /\btimed?\s*out/i.test(words)) {
    return refuseListing(
      'TIMEOUT',
      'Discovery took too long to respond. Please try again when the connection recovers.',
    );
  }
  if (status === 401 || /AUTH_REQUIRED|JWT|PGRST301|401/i.test(words)) {
    return refuseListing('UNAUTHORIZED', 'Sign in again to view Discovery communities.');
  }
  if (status === 403 || /42501|403/.test(words)) {
    return refuseListing(
      'FORBIDDEN',
      'Discovery is unavailable for this account. Check your account access before trying again.',
    );
  }
  return refuseListing('UNAVAILABLE', describeDiscoveryFailure(error, 'list'));
}
