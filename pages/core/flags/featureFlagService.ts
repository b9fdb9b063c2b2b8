import type { ReadableStore } from '../state/store.ts';
import type { FeatureFlagKey } from './featureFlagKeys.ts';

/** Each later source overrules the earlier ones. */
export type FlagSource = 'defaults' | 'environment' | 'remote' | 'runtime';

export interface FeatureFlagSnapshot {
  readonly flags: Readonly<Record<FeatureFlagKey, boolean>>;
  readonly sources: Readonly<Record<FeatureFlagKey, FlagSource>>;
  /** When the snapshot was built, which happens at every request: select from it, never compare whole snapshots. */
  readonly updatedAt: string;
}

export interface FeatureAvailability {
  key: FeatureFlagKey;
  enabled: boolean;
  /** Why not; absent when enabled. */
  reason?: string;
  /** The emergency switch that decided. */
  killSwitch?: string;
}

export interface FeatureFlagService extends ReadableStore<FeatureFlagSnapshot> {
  readonly keys: readonly FeatureFlagKey[];
  getDefaultFeatureFlags(): Readonly<Record<FeatureFlagKey, boolean>>;
  getFlags(): Readonly<Record<FeatureFlagKey, boolean>>;
  isEnabled(key: FeatureFlagKey): boolean;
  getAvailability(key: FeatureFlagKey): FeatureAvailability;
  shouldShowEntryPoint(key: FeatureFlagKey): boolean;
  applyRemoteConfig(flags: unknown): FeatureFlagSnapshot;
  clearRemoteConfig(): FeatureFlagSnapshot;
  /** Refused in production. */
  setRuntimeOverride(key: FeatureFlagKey, enabled: boolean): FeatureFlagSnapshot;
  clearRuntimeOverrides(): FeatureFlagSnapshot;
}

export declare const featureFlagService: FeatureFlagService;
