import { useStoreValue } from '../state/useStoreValue.ts';
import type { FeatureFlagKey } from './featureFlagKeys.ts';
import { featureFlagService } from './featureFlagService.ts';
import { isOffered } from './isOffered.ts';

export const useOffered = (key: FeatureFlagKey): boolean => useStoreValue(featureFlagService, () => isOffered(key));
