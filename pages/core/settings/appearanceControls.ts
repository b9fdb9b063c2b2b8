import type { AccessibilitySettings, AppearanceSettings, InterfaceScale, ThemeMode } from './settingsDocument.ts';

/** Changes a setting and shows it at once. */
export interface AppearanceControls {
  setTheme(mode: ThemeMode): void;
  setAppearance(changes: Partial<AppearanceSettings>): void;
  setAccessibility(changes: Partial<AccessibilitySettings>): void;
  setInterfaceScale(scale: InterfaceScale): void;
  reset(): void;
}

export declare const appearanceControls: AppearanceControls;
