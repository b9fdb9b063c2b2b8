import type { DeviceNotificationSettings } from '#contract/bridge.ts';
import { isOneOf } from '#contract/exchanges/reader.ts';
import type { UiLanguageCode } from '#contract/languages.ts';
import type { FirstLaunchSetupState } from './firstLaunchState.ts';

/** Appearance, accessibility, first launch and the device's notification settings stay with the device. */
export interface SettingsDocument {
  readonly schemaVersion: number;
  /** Older than `appearanceSettings.themeMode`, which screens read. */
  readonly theme: 'light' | 'dark';
  readonly firstLaunchSetupCompleted: boolean;
  readonly firstLaunchSetup: FirstLaunchSetupState;
  readonly notificationSettings: NotificationSettings;
  readonly translationSettings: TranslationSettings;
  readonly profileSettings: ProfileSettings;
  readonly accessibilitySettings: AccessibilitySettings;
  readonly appearanceSettings: AppearanceSettings;
}

export interface NotificationSettings extends Readonly<DeviceNotificationSettings>, SyncedNotificationSettings {}

/** Follows the account. */
export interface SyncedNotificationSettings {
  readonly enabled: boolean;
  readonly muted: boolean;
  readonly mentionsOnly: boolean;
  readonly mentions: boolean;
  readonly mentionAudience: 'everyone' | 'following_friends' | 'nobody';
  readonly mentionInAppDesktop: boolean;
  readonly mentionEmail: boolean;
  readonly replies: boolean;
  readonly reactions: boolean;
  readonly directMessages: boolean;
  readonly communityAnnouncements: boolean;
  readonly friendRequests: boolean;
  readonly friendAcceptances: boolean;
  readonly friendOnline: boolean;
  readonly followedUsersLive: boolean;
  readonly followedPublishersLive: boolean;
  readonly showMessagePreview: boolean;
  readonly radioLive: boolean;
  readonly radioReminders: boolean;
  readonly podcastReleases: boolean;
  readonly eventReminders: boolean;
  readonly incomingCalls: boolean;
  readonly missedCalls: boolean;
  /** Can't be switched off. */
  readonly securityAlerts: boolean;
  readonly productAnnouncements: boolean;
  readonly allowMentionsFromMutedScopes: boolean;
  readonly digestMode: 'off' | 'hourly_placeholder' | 'daily_placeholder';
}

export interface TranslationSettings {
  readonly enabled: boolean;
  /** "app" follows the interface language. */
  readonly targetLanguage: 'app' | UiLanguageCode;
  readonly directMessages: boolean;
  readonly feed: boolean;
  readonly communities: boolean;
  readonly liveCaptions: boolean;
}

/** The device's copy of the account's profile. */
export interface ProfileSettings {
  readonly displayName: string;
  readonly username: string;
  readonly status: string;
  readonly statusText: string;
  readonly bio: string;
  readonly location: string;
  readonly timezone: string;
  readonly preferredLanguage: string;
  readonly tags: readonly string[];
  readonly avatarUrl?: string | null;
  readonly coverUrl?: string | null;
}

export type TextSize = 'default' | 'large' | 'extra-large';
export type InterfaceScale = 0.9 | 1 | 1.1 | 1.25;
export type ThemeMode = 'system' | 'light' | 'dark';

export interface AccessibilitySettings {
  readonly textSize: TextSize;
  readonly interfaceScale: InterfaceScale;
  readonly highContrast: boolean;
  readonly reducedMotion: boolean;
  readonly focusRingStrong: boolean;
}

export interface AppearanceSettings {
  readonly themeMode: ThemeMode;
  readonly language: UiLanguageCode;
  readonly languageMode: 'system' | 'manual';
  readonly density: 'comfortable' | 'compact';
  readonly dateStyle: 'system' | 'numeric' | 'descriptive';
  readonly timeFormat: 'system' | '12h' | '24h';
  readonly homeSummaryVisible: boolean;
}

export const TEXT_SIZES: readonly TextSize[] = ['default', 'large', 'extra-large'];
export const INTERFACE_SCALES: readonly InterfaceScale[] = [0.9, 1, 1.1, 1.25];

export const isThemeMode = isOneOf<ThemeMode>('system', 'light', 'dark');

export const resolveTranslationTargetLanguage = (
  { targetLanguage }: TranslationSettings,
  appLanguage: UiLanguageCode,
): UiLanguageCode => (targetLanguage === 'app' ? appLanguage : targetLanguage);

export const isHomeSummaryVisible = (value: unknown): boolean => value !== false;

/** What the document element carries in its data attributes, by their names in `dataset`. */
export function buildAppearanceDataAttributes(
  resolvedTheme: 'light' | 'dark',
  themeMode: ThemeMode,
  density: AppearanceSettings['density'],
  accessibility: AccessibilitySettings,
): Record<string, string> {
  return {
    theme: resolvedTheme,
    themePreference: themeMode,
    density,
    highContrast: String(accessibility.highContrast),
    reducedMotion: String(accessibility.reducedMotion),
    textSize: accessibility.textSize,
    interfaceScale: String(accessibility.interfaceScale),
    focusRingStrong: String(accessibility.focusRingStrong),
  };
}
