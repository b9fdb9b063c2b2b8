/*
 * Turns any value into a complete settings document of the current version. Each part is read by
 * itself, mostly through choose and the tables, and a broken part falls back to its defaults
 * without harming the others. Appearance is worked out before the first setup, which borrows its
 * language and theme. The result can be passed in again, which is how migration ends and how
 * changes of appearance are checked.
 */
import type { DeviceNotificationSettings } from '#contract/bridge.ts';
import { normalizeUiLanguage, resolveSystemUiLanguage } from '#i18n/languages/uiLanguages.ts';
import { isRecord } from '../../values/isRecord.ts';
import { normalizeFirstLaunchSetupState } from '../firstLaunchState.ts';
import type {
  AccessibilitySettings,
  AppearanceSettings,
  NotificationSettings,
  ProfileSettings,
  SettingsDocument,
  SyncedNotificationSettings,
} from '../settingsDocument.ts';
import {
  accessibilityChoices,
  appearanceChoices,
  choose,
  deviceNotificationChoices,
  quietHoursChoices,
  syncedNotificationChoices,
  translationChoices,
} from './choices.ts';

/**
 * Migration runs the steps numbered from the stored version up to one below this. A step under 15
 * would therefore run only once this is 16.
 */
export const SETTINGS_SCHEMA_VERSION = 15;

const mostTags = 12;

/** `Intl` loads a good deal before its first answer, and this is needed while the page starts. Node has no `Temporal`. */
const systemTimeZone = () =>
  'Temporal' in globalThis ? Temporal.Now.timeZoneId() : Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC';

/**
 * Built once when the module loads, so the default time zone is the one of that moment.
 */
const profileDefaults: ProfileSettings = {
  displayName: '',
  username: '',
  status: 'online',
  statusText: '',
  bio: '',
  location: '',
  timezone: systemTimeZone(),
  preferredLanguage: 'English',
  tags: [],
};

/** Makes a complete document of any value; an empty record gives the defaults. Fields of later versions are kept. */
export function normalizeSettingsDocument(value: unknown): SettingsDocument {
  const given = isRecord(value) ? value : {};
  const appearanceSettings = normalizeAppearance(given.appearanceSettings);
  // Either sign of completion is enough: the older field here or the state's own. The document
  // then repeats the outcome in both places.
  const firstLaunchSetup = normalizeFirstLaunchSetupState(given.firstLaunchSetup, {
    completed: given.firstLaunchSetupCompleted === true,
    locale: appearanceSettings.language,
    theme: appearanceSettings.themeMode,
  });
  // The given fields come first so that the known ones below replace them. A document of version
  // 16 keeps its extra fields but leaves with version 15.
  return {
    ...given,
    schemaVersion: SETTINGS_SCHEMA_VERSION,
    theme: given.theme === 'dark' ? 'dark' : 'light',
    firstLaunchSetupCompleted: firstLaunchSetup.completed,
    firstLaunchSetup,
    notificationSettings: normalizeNotifications(given.notificationSettings),
    translationSettings: choose(translationChoices, given.translationSettings),
    profileSettings: normalizeProfile(given.profileSettings),
    accessibilitySettings: normalizeAccessibilitySettings(given.accessibilitySettings),
    appearanceSettings,
  };
}

/** The parts that stay with the device and those that follow the account. */
export function splitNotificationSettings({
  nativeDesktopEnabled,
  soundEnabled,
  quietHours,
  notifyWhileFocused,
  taskbarFlash,
  trayBadge,
  titlebarBadge,
  ...synced
}: NotificationSettings): { device: DeviceNotificationSettings; synced: SyncedNotificationSettings } {
  // Whatever isn't named in the parameter list ends up in synced, so a new device setting must be
  // named there and here.
  const switches = { nativeDesktopEnabled, soundEnabled, notifyWhileFocused, taskbarFlash, trayBadge, titlebarBadge };
  return { device: { ...switches, quietHours }, synced };
}

function normalizeNotifications(value: unknown): NotificationSettings {
  // A missing or broken record reads as empty, which gives quiet hours switched off, from 22:00 to
  // 07:00.
  const quietHours = isRecord(value) && isRecord(value.quietHours) ? value.quietHours : {};
  const { startTime, endTime, applyTo } = quietHours;
  return {
    ...choose(syncedNotificationChoices, value),
    ...choose(deviceNotificationChoices, value),
    quietHours: {
      ...choose(quietHoursChoices, {
        ...quietHours,
        applyTo: applyTo === 'sounds_only_placeholder' ? 'sounds_only' : applyTo,
      }),
      startTime: typeof startTime === 'string' ? startTime : '22:00',
      endTime: typeof endTime === 'string' ? endTime : '07:00',
    },
  };
}

function normalizeProfile(value: unknown): ProfileSettings {
  const given: Partial<ProfileSettings> = isRecord(value) ? value : {};
  const tags: unknown[] = Array.isArray(given.tags) ? given.tags : [];
  // Stored fields win over the defaults as they stand. Tags are filtered before they are cut, so
  // entries that aren't text don't use up the twelve places.
  return { ...profileDefaults, ...given, tags: tags.filter(tag => typeof tag === 'string').slice(0, mostTags) };
}

function normalizeAccessibilitySettings(value: unknown): AccessibilitySettings {
  // The sizes differ only when the stored textSize was missing or not allowed, so a valid size
  // wins over largerText. choose drops largerText, and the next pass finds 'large' as an ordinary
  // size.
  const settings = choose(accessibilityChoices, value);
  // Earlier versions knew one larger text only.
  const isLarger = isRecord(value) && value.largerText === true && value.textSize !== settings.textSize;
  return isLarger ? { ...settings, textSize: 'large' } : settings;
}

export function normalizeAppearance(value: unknown): AppearanceSettings {
  const given = isRecord(value) ? value : {};
  const chosen = choose(appearanceChoices, given);
  // Outside manual mode the stored language is ignored and the system is asked anew on each pass.
  const language = chosen.languageMode === 'manual' ? normalizeUiLanguage(given.language) : systemLanguage();
  return { ...given, ...chosen, language };
}

/**
 * Where there is no navigator, the resolver gets undefined instead of this line throwing.
 */
const systemLanguage = () => resolveSystemUiLanguage(globalThis.navigator?.language);
