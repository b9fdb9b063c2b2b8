import { splitNotificationSettings } from '../document/normalizeSettingsDocument.ts';
import type {
  AppearanceSettings,
  SettingsDocument,
  SyncedNotificationSettings,
  TranslationSettings,
} from '../settingsDocument.ts';

/** Some or all of the settings that follow the account. */
export interface AccountChoices {
  readonly appearanceSettings: Partial<Pick<AppearanceSettings, 'themeMode' | 'language' | 'languageMode'>>;
  readonly notificationSettings: Partial<SyncedNotificationSettings>;
  readonly translationSettings: Partial<TranslationSettings>;
}

export const noChoices: AccountChoices = {
  appearanceSettings: {},
  notificationSettings: {},
  translationSettings: {},
};

export const isEmpty = (choices: AccountChoices): boolean =>
  Object.values(choices).every(part => !Object.keys(part).length);

export function listChoices(document: SettingsDocument): AccountChoices {
  const { themeMode, language, languageMode } = document.appearanceSettings;
  return {
    appearanceSettings: { themeMode, language, languageMode },
    notificationSettings: splitNotificationSettings(document.notificationSettings).synced,
    translationSettings: document.translationSettings,
  };
}

/** The choices, and what differs between two documents. */
export function addChanges(choices: AccountChoices, before: SettingsDocument, after: SettingsDocument): AccountChoices {
  const changes = without(listChoices(after), listChoices(before));
  const { language, languageMode } = after.appearanceSettings;
  const { appearanceSettings: appearance } = changes;
  // A language says nothing without how it was chosen.
  const isLanguageChanged = 'language' in appearance || 'languageMode' in appearance;
  return {
    appearanceSettings: {
      ...choices.appearanceSettings,
      ...appearance,
      ...(isLanguageChanged && { language, languageMode }),
    },
    notificationSettings: { ...choices.notificationSettings, ...changes.notificationSettings },
    translationSettings: { ...choices.translationSettings, ...changes.translationSettings },
  };
}

/** The choices that the others don't hold in the same way. */
export const without = (choices: AccountChoices, others: AccountChoices): AccountChoices => ({
  appearanceSettings: differing(choices.appearanceSettings, others.appearanceSettings),
  notificationSettings: differing(choices.notificationSettings, others.notificationSettings),
  translationSettings: differing(choices.translationSettings, others.translationSettings),
});

function differing<Part extends object>(part: Part, other: Part): Partial<Part> {
  const entries = Object.entries(part).filter(([name, value]) => other[name as keyof Part] !== value);
  return Object.fromEntries(entries) as Partial<Part>;
}
