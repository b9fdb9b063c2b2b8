import { firstRow } from '#core/backend/firstRow.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';

const obstacles = [
  'AUTH_REQUIRED',
  'EMAIL_VERIFICATION_REQUIRED',
  'COMMUNITY_ACCOUNT_ELIGIBILITY_REQUIRED',
  'REGIONAL_SAFETY_DENIED',
  'ACCOUNT_SUSPENDED',
  'ACCOUNT_RESTRICTED',
  'COMMUNITY_CREATION_RESTRICTED',
] as const;

/** What people can mend in the account center. */
const accountCodes: readonly unknown[] = [
  'AUTH_REQUIRED',
  'COMMUNITY_ACCOUNT_ELIGIBILITY_REQUIRED',
  'REGIONAL_SAFETY_DENIED',
];
export const isForAccountCenter = (code: string | undefined): boolean => accountCodes.includes(code);

/** Whoever may found no communities may join them all the same. */
export type SecretPurpose = 'create' | 'join';

/** Whether an account may found or join a secret community, and if not, why. */
export type SecretCommunityStanding = 'eligible' | (typeof obstacles)[number] | 'unavailable';

interface EligibilityRow {
  eligible: unknown;
  email_verified: unknown;
  account_suspended: unknown;
  creation_restricted: unknown;
  reason: unknown;
}

export async function readSecretCommunityStanding(
  purpose: SecretPurpose,
  { getClient }: Pick<ServiceBackend, 'getClient'> = serviceBackend,
): Promise<SecretCommunityStanding> {
  const reply = await getClient()?.rpc('get_secret_community_email_eligibility');
  const row = firstRow<EligibilityRow>(reply?.data);
  if (!row) return obstacles.find(code => reply?.error?.message.includes(code)) ?? 'unavailable';
  // First what no confirmed address would change: nobody is sent a mail for nothing.
  if (row.account_suspended === true) return 'ACCOUNT_SUSPENDED';
  const isRestricted = row.creation_restricted === true;
  if (isRestricted && purpose === 'create') return 'COMMUNITY_CREATION_RESTRICTED';
  if (row.email_verified !== true) return 'EMAIL_VERIFICATION_REQUIRED';
  const isEligible = row.eligible === true || (isRestricted && row.reason === 'COMMUNITY_CREATION_RESTRICTED');
  return isEligible ? 'eligible' : (obstacles.find(code => code === row.reason) ?? 'unavailable');
}
