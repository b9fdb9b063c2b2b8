import { emergencyKillSwitches, switchOfFlag } from './emergencyKillSwitches.ts';
import type { FeatureFlagKey } from './featureFlagKeys.ts';
import { featureFlagService } from './featureFlagService.ts';

/**
 * Whether the service's operators leave a feature on. A flag's default says what a build began with, and most of that
 * is long there: only a flag that somebody has set to off takes something away, or the emergency switch for the same.
 */
export function isOffered(key: FeatureFlagKey): boolean {
  const { flags, sources } = featureFlagService.getSnapshot();
  const killSwitch = switchOfFlag[key];
  return (flags[key] || sources[key] === 'defaults') && !(killSwitch && emergencyKillSwitches.isActive(killSwitch));
}
