import { failure, type ServiceFailure } from '../values/serviceResult.ts';
import { emergencyKillSwitches, type KillSwitchKey } from './emergencyKillSwitches.ts';
import type { FeatureFlagKey } from './featureFlagKeys.ts';
import { isOffered } from './isOffered.ts';

/** The refusal of a service that the operators have turned off for everybody, by its switch or its flag. */
export function pausedBy(key: KillSwitchKey, flag?: FeatureFlagKey): ServiceFailure<'FEATURE_PAUSED'> | undefined {
  const isPaused = emergencyKillSwitches.isActive(key) || (flag !== undefined && !isOffered(flag));
  return isPaused ? failure('FEATURE_PAUSED', `Refused while ${key} is on.`) : undefined;
}
