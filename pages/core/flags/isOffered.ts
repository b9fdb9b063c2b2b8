import type { FeatureFlagKey } from './featureFlagKeys.ts';
import { featureFlagService } from './featureFlagService.ts';

/**
 * Whether the service's operators leave a feature on. A flag's default says what a build began with, and most of that
 * is long there: only a flag that somebody has set to off takes something away.
 */
export function isOffered(key: FeatureFlagKey): boolean {
  const { flags, sources } = featureFlagService.getSnapshot();
  return flags[key] || sources[key] === 'defaults';
}
