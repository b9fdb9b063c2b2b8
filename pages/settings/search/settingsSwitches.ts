import { isAudioOffered } from '#core/config/isAudioOffered.ts';
import type { SettingsTextKey } from '#core/settings/settingsI18n.ts';
import type { SettingsSection } from '#core/settings/settingsSections.ts';
import { NOTIFICATION_PREFERENCE_ROWS } from '#notifications/preferences/notificationPreferenceRows.ts';
import type { SettingsSearchEntry } from './settingsSearchIndex.ts';

/** Section, label and hint of one switch, and what people say who don't know our word for it. */
type SoughtSwitch = readonly [
  SettingsSection,
  label: SettingsTextKey,
  hint: SettingsTextKey,
  spoken?: SettingsSearchEntry['spoken'],
];

const playbackVolume: SoughtSwitch = [
  'Voice & Video',
  'voice.radioVolume',
  'voice.section.description',
  'search.heard',
];

const switches: readonly SoughtSwitch[] = [
  ['Account', 'account.logout', 'account.summaryDescription', 'search.signOut'],
  ['Profile', 'profile.showBadges', 'profile.description'],
  ['Profile', 'profile.showPlan', 'profile.description'],
  ['Profile', 'profile.showFullName', 'profile.description'],
  ['Privacy & Safety', 'privacy.dm.label', 'privacy.dm.hint', 'search.contact'],
  ['Privacy & Safety', 'privacy.friendRequests.label', 'privacy.friendRequests.hint'],
  ['Privacy & Safety', 'privacy.profileAudience.label', 'privacy.profileAudience.hint'],
  ['Privacy & Safety', 'privacy.searchEngines.label', 'privacy.searchEngines.hint'],
  ['Privacy & Safety', 'privacy.onlineStatus.label', 'privacy.onlineStatus.hint'],
  ['Privacy & Safety', 'privacy.readReceipts.label', 'privacy.readReceipts.hint'],
  ['Privacy & Safety', 'privacy.showActivity.label', 'privacy.showActivity.hint'],
  ['Privacy & Safety', 'privacy.showLocation.label', 'privacy.showLocation.hint'],
  ['Privacy & Safety', 'privacy.showTimezone.label', 'privacy.showTimezone.hint'],
  ['Notifications', 'notifications.dnd', 'notifications.dndHint', 'search.silence'],
  ['Notifications', 'notifications.mentionsOnly.label', 'notifications.mentionsOnly.hint'],
  ['Notifications', 'notifications.nativeDesktop', 'notifications.nativeHint'],
  ['Notifications', 'notifications.sound', 'notifications.soundHint'],
  ['Notifications', 'notifications.pref.messagePreview.label', 'notifications.pref.messagePreview.description'],
  ['Notifications', 'mentions.settings.title', 'mentions.settings.note'],
  ['Voice & Video', 'voice.noiseSuppression', 'voice.noiseHintSupported', 'search.noise'],
  ['Voice & Video', 'voice.echoCancellation', 'voice.echoHintSupported'],
  ['Voice & Video', 'voice.autoGain', 'voice.autoGainHintSupported'],
  ['Voice & Video', 'voice.testTitle', 'voice.testPrivacyHint'],
  ...(isAudioOffered ? [playbackVolume] : []),
  ['Language & Region', 'language.clock', 'language.clockHint'],
  ['Windows & Startup', 'windows.launchOnStartup', 'windows.launchHintSignIn', 'search.start'],
  ['Windows & Startup', 'windows.closeToTray', 'windows.closeToTrayHint'],
  ['Windows & Startup', 'windows.startMinimized', 'windows.startMinimizedHint'],
  ['Companion', 'companion.alwaysOnTop.label', 'companion.alwaysOnTop.hint'],
  ...NOTIFICATION_PREFERENCE_ROWS.map(
    category =>
      [
        'Notifications',
        `notifications.pref.${category}.label`,
        `notifications.pref.${category}.description`,
      ] satisfies SoughtSwitch,
  ),
];

export const settingsSwitches: readonly SettingsSearchEntry[] = switches.map(
  ([section, title, description, spoken]) => ({ section, title, description, ...(spoken && { spoken }), words: [] }),
);
