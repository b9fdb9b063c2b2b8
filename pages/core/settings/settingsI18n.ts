import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import type { SettingsSection } from './settingsSections.ts';

/** A group and the rest, as in "appearance.density". */
export type SettingsTextKey = `${string}.${string}`;

/** Raises an error for a key without a text: no language falls back to another. */
export declare function translateSettings(
  key: SettingsTextKey,
  language: UiLanguageCode,
  values?: Readonly<Record<string, string | number | null | undefined>>,
): string;

export declare function settingsSectionLabel(section: SettingsSection, language: UiLanguageCode): string;
export declare function settingsGroupLabel(groupId: string, language: UiLanguageCode): string;
