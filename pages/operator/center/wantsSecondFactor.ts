import type { ServiceError } from '#core/values/serviceResult.ts';

/** Nothing is wrong with what the person may do: the backend only wants to be sure that it is they. */
export const wantsSecondFactor = ({ code }: ServiceError): boolean =>
  code === 'MFA_REQUIRED' || code === 'STEP_UP_REQUIRED';
