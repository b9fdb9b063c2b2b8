import { useStoreValue } from '../state/useStoreValue.ts';
import { emergencyKillSwitches } from './emergencyKillSwitches.ts';
import type { FeatureFlagKey } from './featureFlagKeys.ts';
import { featureFlagService } from './featureFlagService.ts';
import { isOffered } from './isOffered.ts';

/** Draws the component again when the operators decide otherwise, by the flag or by the switch. */
export function useOffered(key: FeatureFlagKey): boolean {
  useStoreValue(emergencyKillSwitches, () => isOffered(key));
  return useStoreValue(featureFlagService, () => isOffered(key));
}
