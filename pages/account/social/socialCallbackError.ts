import type { AuthErrorCode } from '../auth/authResult.ts';

const rules: [words: RegExp, code: AuthErrorCode][] = [
  [/access_denied/i, 'AUTH_CANCELLED'],
  [/already.?linked|identity.?(already.?)?exists|already been (linked|registered)/i, 'AUTH_IDENTITY_ALREADY_LINKED'],
  [/network|fetch|offline|timeout/i, 'AUTH_NETWORK_ERROR'],
  [/rate.?limit|too many/i, 'AUTH_RATE_LIMITED'],
];

/** What the text means that somebody comes back with from a provider. */
export const classifyCallbackError = (text: string): AuthErrorCode =>
  rules.find(([words]) => words.test(text))?.[1] ?? 'AUTH_CALLBACK_FAILED';
