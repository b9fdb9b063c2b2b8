import { safeModeService } from '../recovery/safeModeService.ts';
import { failure, type ServiceFailure } from '../values/serviceResult.ts';
import { emergencyKillSwitches, type KillSwitchKey } from './emergencyKillSwitches.ts';
import type { FeatureFlagKey } from './featureFlagKeys.ts';
import { isOffered } from './isOffered.ts';

/**
 * The refusal of a service that the operators have turned off for everybody, by its switch or its flag, or that rests in
 * this computer's safe mode.
 */
export function pausedBy(
  key: KillSwitchKey,
  flag?: FeatureFlagKey,
): ServiceFailure<'FEATURE_PAUSED' | 'SAFE_MODE'> | undefined {
  if (emergencyKillSwitches.isActive(key) && safeModeService.getStartupState().active) {
    return failure('SAFE_MODE', `Refused in safe mode, which pauses ${key}.`);
  }
  const isPaused = emergencyKillSwitches.isActive(key) || (flag !== undefined && !isOffered(flag));
  return isPaused ? failure('FEATURE_PAUSED', `Refused while ${key} is on.`) : undefined;
}
