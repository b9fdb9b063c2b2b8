import type { DeviceNotificationSettings } from '#contract/bridge.ts';
import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import type { FirstLaunchSetupState } from './firstLaunchState.ts';

/** Appearance, accessibility, first launch and the device's notification settings stay with the device. */
export interface SettingsDocument {
  schemaVersion: number;
  /** Older than `appearanceSettings.themeMode`, which screens read. */
  theme: 'light' | 'dark';
  firstLaunchSetupCompleted: boolean;
  firstLaunchSetup: FirstLaunchSetupState;
  notificationSettings: NotificationSettings;
  translationSettings: TranslationSettings;
  profileSettings: ProfileSettings;
  accessibilitySettings: AccessibilitySettings;
  appearanceSettings: AppearanceSettings;
}

export interface NotificationSettings extends DeviceNotificationSettings, SyncedNotificationSettings {}

/** Follows the account. */
export interface SyncedNotificationSettings {
  enabled: boolean;
  muted: boolean;
  mentionsOnly: boolean;
  mentions: boolean;
  mentionAudience: 'everyone' | 'following_friends' | 'nobody';
  mentionInAppDesktop: boolean;
  mentionEmail: boolean;
  replies: boolean;
  reactions: boolean;
  directMessages: boolean;
  communityAnnouncements: boolean;
  friendRequests: boolean;
  friendAcceptances: boolean;
  friendOnline: boolean;
  followedUsersLive: boolean;
  followedPublishersLive: boolean;
  showMessagePreview: boolean;
  radioLive: boolean;
  radioReminders: boolean;
  podcastReleases: boolean;
  eventReminders: boolean;
  incomingCalls: boolean;
  missedCalls: boolean;
  /** Can't be switched off. */
  securityAlerts: boolean;
  productAnnouncements: boolean;
  allowMentionsFromMutedScopes: boolean;
  digestMode: 'off' | 'hourly_placeholder' | 'daily_placeholder';
}

export interface TranslationSettings {
  enabled: boolean;
  /** "app" follows the interface language. */
  targetLanguage: 'app' | UiLanguageCode;
  directMessages: boolean;
  feed: boolean;
  communities: boolean;
  liveCaptions: boolean;
}

/** The device's copy of the account's profile. */
export interface ProfileSettings {
  displayName: string;
  username: string;
  status: string;
  statusText: string;
  bio: string;
  location: string;
  timezone: string;
  preferredLanguage: string;
  tags: string[];
  avatarUrl?: string | null;
  coverUrl?: string | null;
}

export type TextSize = 'default' | 'large' | 'extra-large';
export type InterfaceScale = 0.9 | 1 | 1.1 | 1.25;
export type ThemeMode = 'system' | 'light' | 'dark';

export interface AccessibilitySettings {
  textSize: TextSize;
  interfaceScale: InterfaceScale;
  highContrast: boolean;
  reducedMotion: boolean;
  focusRingStrong: boolean;
}

export interface AppearanceSettings {
  themeMode: ThemeMode;
  language: UiLanguageCode;
  languageMode: 'system' | 'manual';
  density: 'comfortable' | 'compact';
  dateStyle: 'system' | 'numeric' | 'descriptive';
  timeFormat: 'system' | '12h' | '24h';
  homeSummaryVisible: boolean;
}

export declare const TEXT_SIZES: readonly TextSize[];
export declare const INTERFACE_SCALES: readonly InterfaceScale[];

export declare function resolveTranslationTargetLanguage(
  translation: TranslationSettings,
  appLanguage: UiLanguageCode,
): UiLanguageCode;

export declare function isHomeSummaryVisible(value: unknown): boolean;

/** What the document element carries in its data attributes, by their names in `dataset`. */
export declare function buildAppearanceDataAttributes(
  resolvedTheme: 'light' | 'dark',
  themeMode: ThemeMode,
  density: AppearanceSettings['density'],
  accessibility: AccessibilitySettings,
): Record<string, string>;
