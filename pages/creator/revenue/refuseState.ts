import { failure, type ServiceFailure } from '#core/values/serviceResult.ts';

const foreign: readonly unknown[] = ['CROSS_ACCOUNT', 'NOT_A_CREATOR', 'NOT_AUTHORIZED', 'UNAUTHORIZED'];
const known = ['KYC_REQUIRED', 'CONTENT_RIGHTS_MISSING', 'REGIONAL_POLICY_DENIED', 'PAYOUTS_DISABLED', 'ADS_DISABLED'];

const denied = failure('EARNINGS_DENIED', 'These earnings are not for this person to see.');

/** Why a reply tells nothing of somebody's money, by the state that it names. */
export function refuseState(state: unknown, otherwise: ServiceFailure): ServiceFailure {
  if (foreign.includes(state)) return denied;
  const code = known.find(word => word === state);
  return code ? failure(code, 'The earnings are closed for now.') : otherwise;
}
