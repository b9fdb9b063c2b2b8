import type { ReadableStore } from '../state/store.ts';
import type { FeatureFlagKey } from './featureFlagKeys.ts';
import type { FeatureAvailability, FlagSource } from './featureFlagService.ts';

export type KillSwitchKey =
  | 'disableRealtime'
  | 'disableUploads'
  | 'disableVoiceRooms'
  | 'disableDiscovery'
  | 'disableWebhooks'
  | 'disableBots'
  | 'disableNativeNotifications'
  | 'disableAutoUpdate'
  | 'disableMessageEditing'
  | 'disableInvites';

export interface KillSwitchSnapshot {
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

export declare const emergencyKillSwitches: EmergencyKillSwitches;
