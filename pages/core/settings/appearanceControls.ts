import { bridge } from '../bridge/bridge.ts';
import type { AccessibilitySettings, AppearanceSettings, InterfaceScale, ThemeMode } from './settingsDocument.ts';
import { settingsService } from './settingsService.ts';
import { themeService } from './themeService.ts';

/** Changes what people see. The page follows the settings (`followAppearance`), so each change shows at once. */
export interface AppearanceControls {
  setTheme(mode: ThemeMode): void;
  setAppearance(changes: Partial<AppearanceSettings>): void;
  setAccessibility(changes: Partial<AccessibilitySettings>): void;
  /** Answers false, and changes nothing, when the host doesn't scale the window. */
  setInterfaceScale(scale: InterfaceScale): Promise<boolean>;
  /** The same answer: a scale that can't be taken back would outlive its setting. */
  reset(): Promise<boolean>;
}

export const appearanceControls: AppearanceControls = {
  setTheme: themeMode => void settingsService.updateAppearanceSettings({ themeMode }),
  setAppearance: changes => void settingsService.updateAppearanceSettings(changes),
  setAccessibility: changes => void settingsService.updateAccessibilitySettings(changes),
  async setInterfaceScale(scale) {
    const { ok } = await themeService.applyInterfaceScale(scale);
    if (ok) settingsService.updateAccessibilitySettings({ interfaceScale: scale });
    return ok;
  },
  async reset() {
    const canScale = bridge()?.appearance !== undefined;
    if (canScale && !(await themeService.applyInterfaceScale(1)).ok) return false;
    settingsService.resetAppearanceStudio();
    return true;
  },
};
