import { isRecord } from '#core/values/isRecord.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/** Why an acceptance couldn't be read or recorded. */
export type LegalAcceptanceErrorCode =
  'TIMEOUT' | 'SERVICE_UNAVAILABLE' | 'SESSION_CHANGED' | 'POLICY_CHANGED' | 'PROFILE_REQUIRED';

export interface LegalAcceptanceFailure extends ServiceError<LegalAcceptanceErrorCode> {
  /** The backend's own code, for logs. */
  readonly causeCode?: string;
}

export const legalAcceptanceFailure = (code: LegalAcceptanceErrorCode, causeCode?: string): LegalAcceptanceFailure => ({
  code,
  ...(causeCode && { causeCode }),
  message: createTranslator('auth', 'en')(`legal.error.${code}`),
});

export function mapLegalAcceptanceError(error: unknown): LegalAcceptanceFailure {
  const read = (name: string) =>
    String((isRecord(error) || error instanceof Error ? Reflect.get(error, name) : '') ?? '');
  const [code, name, message] = [read('code'), read('name'), read('message')];
  const timeout = ['TimeoutError', 'AbortError'].find(kind => `${name} ${message}`.includes(kind));
  const causeCode = /^([\dA-Z]{5}|PGRST\d{3})$/.test(code) ? code : timeout;
  return legalAcceptanceFailure(classify(code, message, timeout !== undefined), causeCode);
}

function classify(code: string, message: string, hasTimedOut: boolean): LegalAcceptanceErrorCode {
  if (/LEGAL_VERSION_(MISMATCH|REQUIRED)/.test(message)) return 'POLICY_CHANGED';
  if (code === 'PGRST301' || /LEGAL_ACCEPTANCE_USER_MISMATCH|AUTH_REQUIRED|JWT.*expired/is.test(message)) {
    return 'SESSION_CHANGED';
  }
  if (message.includes('ACCOUNT_PROFILE_REQUIRED')) return 'PROFILE_REQUIRED';
  return hasTimedOut || code === '57014' || /timeout|timed?\s*out/i.test(message) ? 'TIMEOUT' : 'SERVICE_UNAVAILABLE';
}
