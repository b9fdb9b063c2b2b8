import { isMessageKey, type MessageKey } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { AuthErrorCode, AuthFailure } from './authResult.ts';

/** Words of the hosted backend that say more than its status. */
const codes = new Map<string | undefined, AuthErrorCode>([
  ['signup_disabled', 'AUTH_SIGNUP_DISABLED'],
  ['email_provider_disabled', 'AUTH_SIGNUP_EMAIL_DISABLED'],
  ['over_email_send_rate_limit', 'AUTH_SIGNUP_EMAIL_RATE_LIMITED'],
  ['email_exists', 'AUTH_SIGNUP_ALREADY_REGISTERED'],
  ['user_already_exists', 'AUTH_SIGNUP_ALREADY_REGISTERED'],
  ['weak_password', 'AUTH_SIGNUP_WEAK_PASSWORD'],
  ['email_address_invalid', 'AUTH_SIGNUP_INVALID_EMAIL'],
  ['email_address_not_authorized', 'AUTH_SIGNUP_INVALID_EMAIL'],
  ['captcha_failed', 'AUTH_SIGNUP_CAPTCHA_FAILED'],
  ['same_password', 'AUTH_SAME_PASSWORD'],
  ['insufficient_aal', 'AUTH_SECOND_FACTOR_REQUIRED'],
  ['manual_linking_disabled', 'AUTH_LINKING_DISABLED'],
  ['identity_already_exists', 'AUTH_IDENTITY_ALREADY_LINKED'],
  ['single_identity_not_deletable', 'AUTH_LAST_SIGN_IN_METHOD'],
]);

export const findAuthErrorCode = (error: { code?: string | undefined }): AuthErrorCode | undefined =>
  codes.get(error.code);

/** The text for a code, wherever it came from. */
export function authErrorKey(code: string): MessageKey<'auth'> {
  const key = `error.${code}`;
  return isMessageKey('auth', key) ? key : 'error.AUTH_PROVIDER_ERROR';
}

/** A refusal in the words that its code has in English. */
export const refuse = (
  code: AuthErrorCode,
  message = createTranslator('auth', 'en')(`error.${code}`),
): AuthFailure => ({ ok: false, error: { code, message } });
