import type { AccessibilitySettings, AppearanceSettings, InterfaceScale, ThemeMode } from './settingsDocument.ts';

export type ResolvedTheme = 'light' | 'dark';

export interface ThemeService {
  resolveTheme(mode: ThemeMode): ResolvedTheme;
  /** Marks the document and hands language and formats to everybody who needs them, the host included. */
  applyDocumentPreferences(
    theme: ResolvedTheme,
    appearance: AppearanceSettings,
    accessibility: AccessibilitySettings,
  ): void;
  applyInterfaceScale(
    scale: InterfaceScale,
  ): Promise<
    { ok: true; scale: InterfaceScale } | { ok: false; error: 'UI_SCALE_UNAVAILABLE' | 'UI_SCALE_APPLY_FAILED' }
  >;
  subscribeToSystemTheme(listener: (theme: ResolvedTheme) => void): () => void;
}

export declare const themeService: ThemeService;
