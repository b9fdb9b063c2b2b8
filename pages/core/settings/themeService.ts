import { localizationService } from '#i18n/languages/localizationService.ts';
import { getUiLanguageTag, isRightToLeftLanguage } from '#i18n/languages/uiLanguages.ts';
import { bridge } from '../bridge/bridge.ts';
import { loggingService } from '../logging/loggingService.ts';
import { dateTimeService } from './dateTimeService.ts';
import {
  type AccessibilitySettings,
  type AppearanceSettings,
  buildAppearanceDataAttributes,
  INTERFACE_SCALES,
  type InterfaceScale,
  type ThemeMode,
} from './settingsDocument.ts';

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

const askForDark = () => globalThis.matchMedia?.('(prefers-color-scheme: dark)');
const toTheme = (isDark: boolean): ResolvedTheme => (isDark ? 'dark' : 'light');

export const themeService: ThemeService = {
  resolveTheme: mode => (mode === 'system' ? toTheme(askForDark()?.matches ?? false) : mode),

  applyDocumentPreferences(theme, appearance, accessibility) {
    const { themeMode, density, language, dateStyle, timeFormat } = appearance;
    const root = document.documentElement;
    Object.assign(root.dataset, buildAppearanceDataAttributes(theme, themeMode, density, accessibility));
    Object.assign(root.dataset, { language, dateStyle, timeFormat });
    root.lang = getUiLanguageTag(language);
    root.dir = isRightToLeftLanguage(language) ? 'rtl' : 'ltr';
    localizationService.setLanguage(language);
    dateTimeService.configure({ language, dateStyle, timeFormat });
    void tellHostLanguage(language);
  },

  async applyInterfaceScale(scale) {
    const appearance = bridge()?.appearance;
    if (!appearance) return { ok: false, error: 'UI_SCALE_UNAVAILABLE' };
    try {
      const reply = await appearance.setInterfaceScale(scale);
      const applied = INTERFACE_SCALES.find(allowed => reply.ok && allowed === reply.scale);
      if (applied) return { ok: true, scale: applied };
    } catch (error) {
      loggingService.logWarn('The host could not scale the window.', { error }, 'appearance');
    }
    return { ok: false, error: 'UI_SCALE_APPLY_FAILED' };
  },

  subscribeToSystemTheme(listener) {
    const query = askForDark();
    const tell = (change: MediaQueryListEvent) => listener(toTheme(change.matches));
    query?.addEventListener('change', tell);
    return () => query?.removeEventListener('change', tell);
  },
};

/** The host's own texts follow the page. */
async function tellHostLanguage(language: AppearanceSettings['language']): Promise<void> {
  try {
    await bridge()?.settings?.setLocale(language);
  } catch (error) {
    loggingService.logWarn('The host did not take the language.', { error }, 'appearance');
  }
}
