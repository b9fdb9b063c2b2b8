import { isRateLimitError, rateLimitMessage } from '#account/auth/rateLimitError.ts';
import { isUnheard } from '#core/backend/isUnheard.ts';
import { failure, type ServiceFailure } from '#core/values/serviceResult.ts';

/** The first rule whose words the refusal holds. Capitals are the backend's own marks, the others parts of sentences. */
const rules = [
  ['REGIONAL_SAFETY_DENIED', 'REGIONAL_SAFETY_DENIED', 'This is unavailable in your region.'],
  [
    /FRIEND_REQUEST_BLOCKED|blocked|unavailable for this relationship/i,
    'BLOCKED',
    'This friend request is unavailable because one of you blocked the other.',
  ],
  ['FRIEND_REQUEST_PRIVACY', 'PRIVACY_DENIED', 'This user is not accepting friend requests from you.'],
  ['FRIEND_REQUEST_COOLDOWN', 'COOLDOWN', 'Please wait before sending another friend request to this user.'],
  [/FRIEND_REQUEST_EXISTS|already pending/i, 'DUPLICATE_REQUEST', 'A friend request is already pending.'],
  [/ALREADY_FRIENDS|already friends/i, 'ALREADY_FRIENDS', 'You are already friends.'],
  [/incoming friend requests/i, 'DIRECTION_DENIED', 'Only incoming friend requests can be answered.'],
  [/outgoing friend requests/i, 'DIRECTION_DENIED', 'Only outgoing friend requests can be cancelled.'],
  [/not found/i, 'NOT_FOUND', 'The friend request is no longer available.'],
  [/PGRST301|jwt|auth/i, 'AUTH_REQUIRED', 'Sign in to manage friends.'],
  [/fetch|network/i, 'NETWORK', 'The friend service is temporarily unreachable.'],
] as const;

/** Says why something about a friendship wasn't done. `fallback` is for what nobody can explain. */
export function mapFriendServiceError(
  error: { code?: string; message?: string; details?: string } | null,
  fallback: string,
): ServiceFailure {
  if (isUnheard(error?.details)) return { ok: false, error: { code: 'NETWORK', isOpen: true } };
  if (isRateLimitError(error)) return failure('RATE_LIMITED', rateLimitMessage);
  const words = `${error?.code ?? ''} ${error?.message ?? ''}`;
  const rule = rules.find(([sign]) => (typeof sign === 'string' ? words.includes(sign) : sign.test(words)));
  return failure(rule?.[1] ?? 'UNKNOWN', rule?.[2] ?? fallback);
}
