import { normalizeSettingsDocument, splitNotificationSettings } from '../document/normalizeSettingsDocument.ts';
import { withAppearance } from '../document/withAppearance.ts';
import type { AppearanceSettings, SettingsDocument } from '../settingsDocument.ts';
import type { SettingsState } from '../store/storedSettings.ts';

/** What of the settings follows the account, as the backend's table `user_settings` keeps it. */
export interface AccountRow {
  theme_mode: string;
  preferred_locale: string;
  preferred_locale_mode: string;
  notification_settings: object | null;
  /** Missing where the backend doesn't know translation yet. */
  translation_settings?: object | null;
}

export function toAccountRow(document: SettingsDocument): AccountRow {
  const { themeMode, language, languageMode } = document.appearanceSettings;
  return {
    theme_mode: themeMode,
    preferred_locale: language,
    preferred_locale_mode: languageMode,
    notification_settings: splitNotificationSettings(document.notificationSettings).synced,
    translation_settings: document.translationSettings,
  };
}

/** The account's settings, except for what was changed on this device since `before`. */
export function mergeAccountRow(before: SettingsState, now: SettingsState, row: AccountRow): SettingsDocument {
  const { notificationSettings, translationSettings } = now.document;
  const account = normalizeSettingsDocument({
    notificationSettings: row.notification_settings,
    translationSettings: row.translation_settings,
  });
  const synced = (document: SettingsDocument) => splitNotificationSettings(document.notificationSettings).synced;
  const merged = {
    ...now.document,
    notificationSettings: {
      ...notificationSettings,
      ...keepChanges(synced(before.document), synced(now.document), synced(account)),
    },
    translationSettings:
      row.translation_settings === undefined
        ? translationSettings
        : keepChanges(
            before.translationPending ? {} : before.document.translationSettings,
            translationSettings,
            account.translationSettings,
          ),
  };
  // Once the setup is completed, theme and language belong to the device.
  if (merged.firstLaunchSetupCompleted) return merged;
  return withAppearance(merged, accountAppearance(before.document.appearanceSettings, merged.appearanceSettings, row));
}

/** The account's value for each setting that is still as it was. */
function keepChanges<Settings extends object>(before: Partial<Settings>, now: Settings, account: Settings): Settings {
  const changes = Object.entries(now).filter(([name, value]) => before[name as keyof Settings] !== value);
  return { ...account, ...Object.fromEntries(changes) };
}

function accountAppearance(before: AppearanceSettings, now: AppearanceSettings, row: AccountRow) {
  const isLanguageUnchanged = now.language === before.language && now.languageMode === before.languageMode;
  const appearance = {
    ...(now.themeMode === before.themeMode && { themeMode: row.theme_mode }),
    ...(isLanguageUnchanged && { language: row.preferred_locale, languageMode: row.preferred_locale_mode }),
  };
  // The row is another device's word; `withAppearance` checks it.
  return appearance as Partial<AppearanceSettings>;
}
