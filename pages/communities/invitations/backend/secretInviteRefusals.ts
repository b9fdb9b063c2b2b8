import { failure } from '#core/values/serviceResult.ts';

/** What the log reads. */
const refusals: Readonly<Record<string, string>> = {
  AUTH_REQUIRED: 'Sign in to continue.',
  EMAIL_VERIFICATION_REQUIRED: 'Verify your account email before continuing.',
  COMMUNITY_ACCOUNT_ELIGIBILITY_REQUIRED: 'Complete your account setup before creating a community.',
  REGIONAL_SAFETY_DENIED:
    'Age and region eligibility is required for private or secret communities. Check your verification status in Account Center.',
  ACCOUNT_SUSPENDED: 'This account is suspended and cannot use secret communities.',
  ACCOUNT_RESTRICTED: 'This account is restricted from joining secret communities.',
  SECRET_INVITE_INVALID: 'This private invitation is invalid or unavailable for this account.',
  SECRET_INVITE_EXPIRED: 'This private invitation expired. Ask an authorized member for a new invitation.',
  SECRET_WARNING_ACCEPTANCE_REQUIRED: 'Accept every security warning before joining.',
  COMMUNITY_RULES_ACCEPTANCE_REQUIRED: 'Accept the current community rules before joining.',
  SECRET_INVITE_RECIPIENT_NOT_FOUND: 'No Corvela account matches that username.',
  SECRET_INVITE_RECIPIENT_ALREADY_MEMBER: 'That account is already a member.',
  SECRET_INVITE_FORBIDDEN: 'Your role cannot create secret-community invitations.',
};

export const refuseSecretInvite = (code: string) => failure(code, refusals[code] ?? 'The private invitation failed.');
