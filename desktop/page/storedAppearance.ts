import { isRecord } from '../contract/exchanges/reader.ts';
import { supportedLanguage } from './supportedLanguage.ts';

export interface Browser {
  /** Reads the page's storage. Fails where the browser refuses it. */
  read(key: string): string | null;
  language: string;
  prefersDark: boolean;
}

/** What the person has chosen, as the document element carries it, by the names in its `dataset`. */
export function storedAppearance({ read, language, prefersDark }: Browser) {
  const { settings, isSafeMode } = readSettings(read);
  const stored = part(settings, 'appearanceSettings');
  // Safe mode sets back all but the language: the person has to understand it.
  const appearance = isSafeMode ? { themeMode: 'light' } : stored;
  const accessibility = isSafeMode ? {} : part(settings, 'accessibilitySettings');
  const themePreference =
    oneOf(appearance.themeMode, 'light', 'dark', 'system') ?? oneOf(settings.theme, 'light', 'dark') ?? 'system';
  return {
    theme: themePreference === 'system' ? (prefersDark ? 'dark' : 'light') : themePreference,
    themePreference,
    language:
      (stored.languageMode !== 'system' && supportedLanguage(stored.language)) || supportedLanguage(language) || 'en',
    density: oneOf(appearance.density, 'compact') ?? 'comfortable',
    dateStyle: oneOf(appearance.dateStyle, 'numeric', 'descriptive') ?? 'system',
    timeFormat: oneOf(appearance.timeFormat, '12h', '24h') ?? 'system',
    highContrast: String(Boolean(accessibility.highContrast)),
    reducedMotion: String(Boolean(accessibility.reducedMotion)),
    textSize: oneOf(accessibility.textSize, 'large', 'extra-large') ?? (accessibility.largerText ? 'large' : 'default'),
    interfaceScale: String(oneOf(accessibility.interfaceScale, 0.9, 1.1, 1.25) ?? 1),
    focusRingStrong: String(Boolean(accessibility.focusRingStrong)),
  };
}

type Stored = Record<string, unknown>;

function readSettings(read: Browser['read']): { settings: Stored; isSafeMode: boolean } {
  try {
    const isSafeMode = read('zuvan:safe-mode:forced') === 'true';
    const settings: unknown = JSON.parse(read('zuvan-settings') || '{}');
    return { settings: isRecord(settings) ? settings : {}, isSafeMode };
  } catch {
    return { settings: {}, isSafeMode: false };
  }
}

function part(settings: Stored, name: string): Stored {
  const value = settings[name];
  return isRecord(value) ? value : {};
}

const oneOf = <Choice extends string | number>(value: unknown, ...choices: Choice[]) =>
  choices.find(choice => choice === value);
