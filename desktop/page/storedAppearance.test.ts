import { expect, test } from 'vitest';
import { type Browser, storedAppearance } from './storedAppearance.ts';

const defaults = {
  theme: 'light',
  themePreference: 'system',
  language: 'en',
  density: 'comfortable',
  dateStyle: 'system',
  timeFormat: 'system',
  highContrast: 'false',
  reducedMotion: 'false',
  textSize: 'default',
  interfaceScale: '1',
  focusRingStrong: 'false',
};

const browser = { language: 'ja-JP', prefersDark: false };

/** What the page finds in its storage: the settings document, and whether safe mode is on. */
const storage =
  (settings: unknown, isSafeMode = false): Browser['read'] =>
  key =>
    ({
      'zuvan-settings': typeof settings === 'string' ? settings : JSON.stringify(settings),
      'zuvan:safe-mode:forced': String(isSafeMode),
    })[key] ?? null;

const everything = {
  appearanceSettings: {
    themeMode: 'dark',
    language: 'tr',
    density: 'compact',
    dateStyle: 'numeric',
    timeFormat: '24h',
  },
  accessibilitySettings: {
    highContrast: true,
    reducedMotion: true,
    textSize: 'extra-large',
    interfaceScale: 1.25,
    focusRingStrong: true,
  },
};

test.each<[settings: unknown, expected: Partial<typeof defaults>]>([
  ['', {}],
  [{}, {}],
  [
    everything,
    {
      theme: 'dark',
      themePreference: 'dark',
      language: 'tr',
      density: 'compact',
      dateStyle: 'numeric',
      timeFormat: '24h',
      highContrast: 'true',
      reducedMotion: 'true',
      textSize: 'extra-large',
      interfaceScale: '1.25',
      focusRingStrong: 'true',
    },
  ],
  [{ theme: 'dark' }, { theme: 'dark', themePreference: 'dark' }],
  [{ theme: 'dark', appearanceSettings: { themeMode: 'system' } }, {}],
  [{ appearanceSettings: { languageMode: 'system', language: 'tr' } }, {}],
  [{ appearanceSettings: { language: 'ja', density: 'tiny', dateStyle: 'roman', timeFormat: '25h' } }, {}],
  [{ accessibilitySettings: { interfaceScale: 1.2, textSize: 'huge', largerText: true } }, { textSize: 'large' }],
  [{ appearanceSettings: 'dark', accessibilitySettings: [true] }, {}],
])('%j gives %j', (settings, expected) => {
  expect(storedAppearance({ ...browser, read: storage(settings) })).toEqual({ ...defaults, ...expected });
});

test('safe mode keeps only the language', () => {
  expect(storedAppearance({ ...browser, read: storage(everything, true) })).toEqual({
    ...defaults,
    themePreference: 'light',
    language: 'tr',
  });
});

test.each<[name: string, read: Browser['read']]>([
  ['a damaged document, even in safe mode', storage('{', true)],
  [
    'no storage',
    () => {
      throw new Error('refused');
    },
  ],
])('%s leaves the choice to the system', (_name, read) => {
  expect(storedAppearance({ read, language: 'pt_BR', prefersDark: true })).toEqual({
    ...defaults,
    theme: 'dark',
    language: 'pt',
  });
});
