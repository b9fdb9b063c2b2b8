/*
 * Fits stored settings to fixed tables of allowed values. Each table lists the values a setting
 * may hold, and choose walks the table rather than the input, so a result has the table's names
 * and no others. Settings that no list can describe, such as the quiet-hour times and the
 * interface language, are taken out of the table types and have to be filled in by the caller.
 */
import type { QuietHoursSettings } from '#contract/bridge.ts';
import { SUPPORTED_UI_LANGUAGES } from '#contract/languages.ts';
import { isRecord } from '../../values/isRecord.ts';
import {
  type AccessibilitySettings,
  type AppearanceSettings,
  INTERFACE_SCALES,
  type NotificationSettings,
  type SyncedNotificationSettings,
  TEXT_SIZES,
  type TranslationSettings,
} from '../settingsDocument.ts';

/** The values that each setting may have. The first is its default. */
type Choices<Settings> = { readonly [Name in keyof Settings]: readonly Settings[Name][] };

/** A complete record of any value: what is missing or not allowed takes its default, what is unknown is dropped. */
export function choose<Settings extends object>(choices: Choices<Settings>, given: unknown): Settings {
  const values = isRecord(given) ? given : {};
  // Values are compared without conversion, so 'yes' or 1 for a switch is not allowed and gives
  // the first entry.
  const entries = Object.entries<readonly unknown[]>(choices).map(([name, allowed]) => [
    name,
    allowed.includes(values[name]) ? values[name] : allowed[0],
  ]);
  return Object.fromEntries(entries);
}

/**
 * Both lists allow the same two values; the order alone decides whether a missing switch reads as
 * true or false.
 */
const on = [true, false] as const;
const off = [false, true] as const;

/**
 * With true as its single value, securityAlerts turns a stored false back into true.
 */
export const syncedNotificationChoices: Choices<SyncedNotificationSettings> = {
  enabled: on,
  muted: off,
  mentionsOnly: off,
  mentions: on,
  mentionAudience: ['everyone', 'following_friends', 'nobody'],
  mentionInAppDesktop: on,
  mentionEmail: off,
  replies: on,
  reactions: on,
  directMessages: on,
  communityAnnouncements: on,
  friendRequests: on,
  friendAcceptances: on,
  friendOnline: off,
  followedUsersLive: on,
  followedPublishersLive: on,
  showMessagePreview: off,
  radioLive: on,
  radioReminders: on,
  podcastReleases: on,
  eventReminders: on,
  incomingCalls: on,
  missedCalls: on,
  securityAlerts: [true],
  productAnnouncements: on,
  allowMentionsFromMutedScopes: on,
  digestMode: ['off', 'hourly_placeholder', 'daily_placeholder'],
};

/**
 * quietHours is a nested record, which a list of allowed values can't check; it has its own table.
 */
export const deviceNotificationChoices: Choices<
  Omit<NotificationSettings, keyof SyncedNotificationSettings | 'quietHours'>
> = {
  nativeDesktopEnabled: on,
  soundEnabled: on,
  notifyWhileFocused: on,
  taskbarFlash: on,
  trayBadge: on,
  titlebarBadge: on,
};

export const quietHoursChoices: Choices<Omit<QuietHoursSettings, 'startTime' | 'endTime'>> = {
  enabled: off,
  applyTo: ['normal_messages_only', 'all_notifications', 'sounds_only'],
  allowMentions: on,
};

/**
 * 'app' must stay first to be the default, which a language outside the supported ones also gets.
 */
export const translationChoices: Choices<TranslationSettings> = {
  enabled: off,
  targetLanguage: ['app', ...SUPPORTED_UI_LANGUAGES],
  directMessages: on,
  feed: on,
  communities: on,
  liveCaptions: on,
};

/**
 * Putting 1 in front makes it the default whatever the order of INTERFACE_SCALES; a second 1 would
 * do no harm.
 */
export const accessibilityChoices: Choices<AccessibilitySettings> = {
  textSize: TEXT_SIZES,
  interfaceScale: [1, ...INTERFACE_SCALES],
  highContrast: off,
  reducedMotion: off,
  focusRingStrong: off,
};

export const appearanceChoices: Choices<Omit<AppearanceSettings, 'language'>> = {
  themeMode: ['system', 'light', 'dark'],
  languageMode: ['system', 'manual'],
  density: ['comfortable', 'compact'],
  dateStyle: ['system', 'numeric', 'descriptive'],
  timeFormat: ['system', '12h', '24h'],
  homeSummaryVisible: on,
};
