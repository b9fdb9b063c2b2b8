import { settingsService } from './settingsService.ts';
import { themeService } from './themeService.ts';

/** Shows the document as the settings say, now and after each change of theirs or of the system's theme. */
export function followAppearance(): () => void {
  const apply = () => {
    const { appearanceSettings, accessibilitySettings } = settingsService.getSettings();
    const theme = themeService.resolveTheme(appearanceSettings.themeMode);
    themeService.applyDocumentPreferences(theme, appearanceSettings, accessibilitySettings);
  };
  apply();
  const stops = [settingsService.subscribe(apply), themeService.subscribeToSystemTheme(apply)];
  return () => {
    for (const stop of stops) stop();
  };
}
