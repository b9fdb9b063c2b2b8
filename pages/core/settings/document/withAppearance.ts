import { patchFirstLaunchSetupState } from '../firstLaunchState.ts';
import type { AppearanceSettings, SettingsDocument } from '../settingsDocument.ts';
import { normalizeAppearance } from './normalizeSettingsDocument.ts';

/** The document with another appearance, whose theme and language the first setup and an older field repeat. */
export function withAppearance(document: SettingsDocument, changes: Partial<AppearanceSettings>): SettingsDocument {
  const appearanceSettings = normalizeAppearance({ ...document.appearanceSettings, ...changes });
  const { themeMode, language } = appearanceSettings;
  return {
    ...document,
    appearanceSettings,
    theme: themeMode === 'system' ? document.theme : themeMode,
    firstLaunchSetup: patchFirstLaunchSetupState(document.firstLaunchSetup, { theme: themeMode, locale: language }),
  };
}
