import { appConfiguration } from '../config/appConfiguration.ts';
import type { ReadableStore } from '../state/store.ts';
import { type FeatureFlagKey, featureFlagKeys } from './featureFlagKeys.ts';
import { createLayeredSwitches } from './layers/layeredSwitches.ts';

/** Each later source overrules the earlier ones. */
export type FlagSource = 'defaults' | 'environment' | 'remote' | 'runtime';

interface FeatureFlagSnapshot {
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
  sourceOf(key: FeatureFlagKey): FlagSource;
  getAvailability(key: FeatureFlagKey): FeatureAvailability;
  shouldShowEntryPoint(key: FeatureFlagKey): boolean;
  applyRemoteConfig(flags: unknown): FeatureFlagSnapshot;
  clearRemoteConfig(): FeatureFlagSnapshot;
  /** Refused in production. */
  setRuntimeOverride(key: FeatureFlagKey, enabled: boolean): FeatureFlagSnapshot;
  clearRuntimeOverrides(): FeatureFlagSnapshot;
}

const onByDefault: readonly FeatureFlagKey[] = [
  'enableRealtime',
  'enableVoiceRooms',
  'enableScreenShare',
  'enableThreads',
  'enablePolls',
  'enableSavedMessages',
  'COMMUNITY_IMMEDIATE_DELETION_ENABLED',
];

const onOutsideProduction: readonly FeatureFlagKey[] = [
  'enableDiagnostics',
  'enablePublisherApplication',
  'enablePublisherReview',
  'enablePublisherBadgeDisplay',
  'enableLiveNowDiscovery',
  'enableGoLive',
  'enablePublisherReminders',
  'enablePublisherNotificationPreferences',
];

export function createFeatureFlagService(environment: string): FeatureFlagService {
  const isProduction = environment === 'production';
  const isOnByDefault = (key: FeatureFlagKey) =>
    onByDefault.includes(key) || (!isProduction && onOutsideProduction.includes(key));
  const defaults = Object.freeze(
    Object.fromEntries(featureFlagKeys.map(key => [key, isOnByDefault(key)])) as Record<FeatureFlagKey, boolean>,
  );
  const flags = createLayeredSwitches({
    noun: 'feature flag',
    channel: 'feature-flags',
    defaults,
    isProduction,
    toSnapshot: ({ values, ...rest }) => Object.freeze({ flags: values, ...rest }),
  });
  return {
    keys: featureFlagKeys,
    getSnapshot: flags.getSnapshot,
    subscribe: flags.subscribe,
    getDefaultFeatureFlags: () => defaults,
    getFlags: () => flags.getSnapshot().flags,
    isEnabled: flags.isOn,
    sourceOf: flags.sourceOf,
    getAvailability(key) {
      if (flags.isOn(key)) return { key, enabled: true };
      return { key, enabled: false, reason: 'This feature is currently unavailable in this Corvela build.' };
    },
    shouldShowEntryPoint: flags.isOn,
    applyRemoteConfig: flags.applyRemote,
    clearRemoteConfig: () => flags.applyRemote({}),
    setRuntimeOverride: flags.override,
    clearRuntimeOverrides: flags.clearOverrides,
  };
}

export const featureFlagService = createFeatureFlagService(appConfiguration.environment);
