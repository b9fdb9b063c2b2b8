import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';

type CodeOf<Key> = Key extends `error.${infer Code}` ? Code : never;

/** The texts name the codes: no refusal can be without words. */
export type AuthErrorCode = CodeOf<MessageKey<'auth'>>;

export type AuthResult<Data = void> = ServiceResult<Data, AuthErrorCode>;
export type AuthFailure = Extract<AuthResult, { ok: false }>;
