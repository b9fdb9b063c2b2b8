import { emergencyKillSwitches, switchOfFlag } from './emergencyKillSwitches.ts';
import type { FeatureFlagKey } from './featureFlagKeys.ts';
import { featureFlagService } from './featureFlagService.ts';

/**
 * Whether the service's operators leave a feature on. A flag's default says what a build began with, and most of that
 * is long there: only a flag that somebody has set to off takes something away, or the emergency switch for the same.
 */
export function isOffered(key: FeatureFlagKey): boolean {
  const isOn = featureFlagService.isEnabled(key) || featureFlagService.sourceOf(key) === 'defaults';
  const killSwitch = switchOfFlag[key];
  return isOn && !(killSwitch && emergencyKillSwitches.isActive(killSwitch));
}
