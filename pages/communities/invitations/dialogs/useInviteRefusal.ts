import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { inviteCopy } from '../inviteCopy.ts';

/** Answers the function that says why an invitation doesn't work, and what to do about it. */
export function useInviteRefusal() {
  const { t, locale } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const describe = useCoreSocialError();
  const copy = inviteCopy(locale);
  const texts: Readonly<Record<string, string>> = {
    INVITE_INVALID: copy.refusedInvalid,
    INVITE_EXPIRED: copy.refusedExpired,
    INVITE_REVOKED: copy.refusedRevoked,
    INVITE_EXHAUSTED: copy.refusedExhausted,
    RULES_UNAVAILABLE: copy.refusedRules,
    AUTH_SUBJECT_MISMATCH: t('inviteFriend.accountChanged'),
    COMMUNITY_ACCOUNT_ELIGIBILITY_REQUIRED: tCommon('socialError.regional'),
    SECRET_INVITE_INVALID: copy.refusedInvalid,
    SECRET_INVITE_EXPIRED: copy.refusedExpired,
    SECRET_INVITE_RECIPIENT_NOT_FOUND: copy.refusedRecipient,
    SECRET_INVITE_RECIPIENT_ALREADY_MEMBER: copy.refusedMember,
    SECRET_INVITE_FORBIDDEN: t('privateInvite.denied'),
    EMAIL_VERIFICATION_REQUIRED: tCommon('secretEmail.EMAIL_VERIFICATION_REQUIRED'),
    ACCOUNT_SUSPENDED: tCommon('secretEmail.ACCOUNT_SUSPENDED'),
    ACCOUNT_RESTRICTED: tCommon('secretEmail.ACCOUNT_RESTRICTED'),
    INVITE_ACCEPT_FAILED: t('privateInvite.checkFailed'),
    // Who is banned or blocked isn't told so.
    INVITE_BANNED: tCommon('socialError.unavailable'),
    INVITE_BLOCKED: tCommon('socialError.unavailable'),
    INVITE_UNAVAILABLE: tCommon('socialError.unavailable'),
  };
  return (error: { readonly code: string }) => texts[error.code] ?? describe(error, true);
}
