import { failure, type ServiceFailure } from '../values/serviceResult.ts';
import { emergencyKillSwitches, type KillSwitchKey } from './emergencyKillSwitches.ts';

/** The refusal of a service that the operators have turned off for everybody. */
export const pausedBy = (key: KillSwitchKey): ServiceFailure<'FEATURE_PAUSED'> | undefined =>
  emergencyKillSwitches.isActive(key) ? failure('FEATURE_PAUSED', `Refused while ${key} is on.`) : undefined;
