import { appConfiguration } from '../config/appConfiguration.ts';
import type { ReadableStore } from '../state/store.ts';
import type { FeatureFlagKey } from './featureFlagKeys.ts';
import {
  type FeatureAvailability,
  type FeatureFlagService,
  type FlagSource,
  featureFlagService,
} from './featureFlagService.ts';
import { createLayeredSwitches } from './layers/layeredSwitches.ts';

const killSwitchKeys = [
  'disableRealtime',
  'disableUploads',
  'disableVoiceRooms',
  'disableDiscovery',
  'disableWebhooks',
  'disableBots',
  'disableNativeNotifications',
  'disableAutoUpdate',
  'disableMessageEditing',
  'disableInvites',
] as const;

export type KillSwitchKey = (typeof killSwitchKeys)[number];

interface KillSwitchSnapshot {
  readonly switches: Readonly<Record<KillSwitchKey, boolean>>;
  readonly sources: Readonly<Record<KillSwitchKey, FlagSource>>;
  readonly updatedAt: string;
}

/** With these the service's operators turn a feature off for everybody without a new release. */
export interface EmergencyKillSwitches extends ReadableStore<KillSwitchSnapshot> {
  readonly keys: readonly KillSwitchKey[];
  sanitizeOverrides(value: unknown, source: string): Partial<Record<KillSwitchKey, boolean>>;
  getDefaultSwitches(): Readonly<Record<KillSwitchKey, boolean>>;
  getSwitches(): Readonly<Record<KillSwitchKey, boolean>>;
  isActive(key: KillSwitchKey): boolean;
  getActiveSwitches(): KillSwitchKey[];
  /** Takes the feature's flag and its switch into account. */
  getFeatureAvailability(key: FeatureFlagKey): FeatureAvailability;
  shouldShowEntryPoint(key: FeatureFlagKey): boolean;
  applyRemoteConfig(switches: unknown): KillSwitchSnapshot;
  clearRemoteConfig(): KillSwitchSnapshot;
  /** Refused in production. */
  setRuntimeOverride(key: KillSwitchKey, active: boolean): KillSwitchSnapshot;
  clearRuntimeOverrides(): KillSwitchSnapshot;
}

/** Whoever turns the one off means the other as well. */
export const switchOfFlag: Partial<Record<FeatureFlagKey, KillSwitchKey>> = {
  enableRealtime: 'disableRealtime',
  enableVoiceRooms: 'disableVoiceRooms',
  enableDiscovery: 'disableDiscovery',
  enableWebhooks: 'disableWebhooks',
  enableBots: 'disableBots',
  enableAutoUpdate: 'disableAutoUpdate',
};

export function createEmergencyKillSwitches(
  environment: string,
  flags: Pick<FeatureFlagService, 'getAvailability'>,
): EmergencyKillSwitches {
  const defaults = Object.freeze(
    Object.fromEntries(killSwitchKeys.map(key => [key, false])) as Record<KillSwitchKey, boolean>,
  );
  const switches = createLayeredSwitches({
    noun: 'emergency kill switch',
    channel: 'kill-switches',
    defaults,
    isProduction: environment === 'production',
    toSnapshot: ({ values, ...rest }) => Object.freeze({ switches: values, ...rest }),
  });

  function getFeatureAvailability(key: FeatureFlagKey): FeatureAvailability {
    const availability = flags.getAvailability(key);
    const killSwitch = switchOfFlag[key];
    if (!availability.enabled || !killSwitch || !switches.isOn(killSwitch)) return availability;
    const reason = 'This feature is temporarily unavailable while Corvela operators resolve an issue.';
    return { key, enabled: false, reason, killSwitch };
  }

  return {
    keys: killSwitchKeys,
    getSnapshot: switches.getSnapshot,
    subscribe: switches.subscribe,
    sanitizeOverrides: switches.sanitize,
    getDefaultSwitches: () => defaults,
    getSwitches: () => switches.getSnapshot().switches,
    isActive: switches.isOn,
    getActiveSwitches: () => killSwitchKeys.filter(switches.isOn),
    getFeatureAvailability,
    shouldShowEntryPoint: key => getFeatureAvailability(key).enabled,
    applyRemoteConfig: switches.applyRemote,
    clearRemoteConfig: () => switches.applyRemote({}),
    setRuntimeOverride: switches.override,
    clearRuntimeOverrides: switches.clearOverrides,
  };
}

export const emergencyKillSwitches = createEmergencyKillSwitches(appConfiguration.environment, featureFlagService);
