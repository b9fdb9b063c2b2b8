import { isRecord } from '#core/values/isRecord.ts';
import { reportedFailure } from '../../backend/reportedFailure.ts';

/** The first one that a refusal names counts. */
const knownCodes = [
  'COMMUNITY_ACCOUNT_ELIGIBILITY_REQUIRED',
  'REGIONAL_SAFETY_DENIED',
  'EMAIL_VERIFICATION_REQUIRED',
  'COMMUNITY_CREATION_RESTRICTED',
  'ACCOUNT_SUSPENDED',
  'COMMUNITY_CREATION_KEY_CONFLICT',
  'AUTH_REQUIRED',
  'SLUG_TAKEN',
] as const;

type FallbackCode = 'COMMUNITY_TEMPLATE_FAILED' | 'COMMUNITY_CREATE_FAILED';

export type CommunityCreationCode = (typeof knownCodes)[number] | 'COMMUNITY_SERVICE_UNAVAILABLE' | FallbackCode;

/** Says why a community wasn't founded. */
export function mapCommunityCreateError(error: unknown, fallback: FallbackCode) {
  const { code, message } = isRecord(error) || error instanceof Error ? (error as Record<string, unknown>) : {};
  const words = String(message ?? '').split(/[^A-Z_]+/);
  const known = knownCodes.find(one => one === code || words.includes(one));
  const isMissing = code === 'PGRST202' || code === '42883';
  const named = known ?? (isMissing ? 'COMMUNITY_SERVICE_UNAVAILABLE' : undefined);
  return reportedFailure<CommunityCreationCode>(named ?? fallback, 'A community could not be founded.', error);
}
