import type { DeviceNotificationSettings } from '../bridge.ts';
import type { UiLanguageCode } from '../languages.ts';
import type { Payloads } from './exchange.ts';
import { parseSettingsPatch } from './settingsPatch.ts';

/** What belongs to this machine and not to an account. */
export interface DeviceLocalSettings extends DeviceNotificationSettings {
  schemaVersion: 2;
  selectedMicrophoneId: string | null;
  selectedSpeakerId: string | null;
  selectedCameraId: string | null;
  /** From 0 to 1. */
  inputVolume: number;
  outputVolume: number;
  /** Follows `closeBehavior`. */
  closeToTray: boolean;
  startupVisibility: 'normal' | 'tray';
  closeBehavior: 'tray' | 'quit';
  startupDestination: 'last' | SafeLocation;
  lastSafeLocation: SafeLocation | null;
  rememberWindowBounds: boolean;
  /** Follows `startupVisibility`. */
  launchMinimized: boolean;
  /** The application has entered itself to start at login, or the person has decided about it. */
  launchAtStartupDefaultApplied: boolean;
}

export type SafeLocation = 'feed' | 'messages' | 'communities';

export interface CacheUsage {
  userDataBytes: number;
  cacheBytes: number;
  logsBytes: number;
  tempBytes: number;
}

export type CacheScope = 'media' | 'all';

export interface ActivitySnapshot {
  kind: 'music' | 'game' | 'none';
  /** A sentence about it, in Turkish. */
  statusText: string | null;
  /** The program that plays or runs. */
  source: string | null;
  title: string | null;
  /** The artist. */
  detail: string | null;
  supported: boolean;
}

/** What a page may change. Quiet hours may come in part; the store fills them up. */
export type SettingsPatch = Partial<
  Omit<DeviceLocalSettings, 'schemaVersion' | 'quietHours' | 'launchAtStartupDefaultApplied'>
> & { quietHours?: Partial<DeviceLocalSettings['quietHours']> };

export interface SettingsRequests {
  settingsGet(): { settings: DeviceLocalSettings };
  settingsSet(patch: SettingsPatch): { settings: DeviceLocalSettings };
  settingsReset(): { settings: DeviceLocalSettings };
  settingsSetLocale(locale: string): { locale: UiLanguageCode };
  cacheGetUsage(): { usage: CacheUsage };
  cacheClear(scope: CacheScope): { usage: CacheUsage };
  activityGetSnapshot(): { snapshot: ActivitySnapshot };
}

export const settingsPayloads: Payloads<SettingsRequests> = {
  settingsGet: null,
  settingsSet: { read: parseSettingsPatch, refusal: 'INVALID_SETTINGS_PAYLOAD' },
  settingsReset: null,
  // The host's texts turn every language that they don't have into English.
  settingsSetLocale: { read: String, refusal: 'INVALID_SETTINGS_PAYLOAD' },
  cacheGetUsage: null,
  cacheClear: { read: value => (value === 'media' ? value : 'all'), refusal: 'CACHE_CLEAR_FAILED' },
  activityGetSnapshot: null,
};
