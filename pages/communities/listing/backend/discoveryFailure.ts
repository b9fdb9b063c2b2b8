import { isRecord } from '#core/values/isRecord.ts';
import { failure } from '#core/values/serviceResult.ts';

export type DiscoveryCode =
  | 'FEATURE_PAUSED'
  | 'SAFE_MODE'
  | 'UNAVAILABLE'
  | 'UNAUTHORIZED'
  | 'ACCOUNT_CHANGED'
  | 'TIMEOUT'
  | 'FORBIDDEN'
  | 'INVALID_RESPONSE';

export const refuseListing = (code: DiscoveryCode, message: string) => failure(code, message);

/** Code, name and message of whatever went wrong. */
const wordsOf = (error: unknown): string => {
  const { code, name, message } = (isRecord(error) || error instanceof Error ? error : {}) as Record<string, unknown>;
  return [code, name, message].filter(Boolean).join(' ');
};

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
  return refuseListing('UNAVAILABLE', 'Corvela could not load Discovery communities. Please try again.');
}
