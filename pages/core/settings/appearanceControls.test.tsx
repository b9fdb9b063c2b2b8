import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { appearanceControls } from './appearanceControls.ts';
import { createCompanionLook } from './companionLook.ts';
import { dateTimeService } from './dateTimeService.ts';
import { followAppearance } from './followAppearance.ts';
import { settingsService } from './settingsService.ts';

const setInterfaceScale = vi.fn();
const setLocale = vi.fn();
let systemTheme: EventTarget & { matches: boolean };
let stop: () => void;

beforeEach(() => {
  systemTheme = Object.assign(new EventTarget(), { matches: true });
  vi.stubGlobal('matchMedia', () => systemTheme);
  vi.stubGlobal('zuvanDesktop', { appearance: { setInterfaceScale }, settings: { setLocale } });
  stop = followAppearance();
});
afterEach(() => {
  stop();
  settingsService.resetSettings();
  vi.unstubAllGlobals();
});

const shown = () => ({ ...document.documentElement.dataset });

test('what is chosen shows at once', () => {
  expect(shown()).toMatchObject({ theme: 'dark', themePreference: 'system' });
  systemTheme.matches = false;
  systemTheme.dispatchEvent(Object.assign(new Event('change'), { matches: false }));
  expect(shown().theme).toBe('light');
  appearanceControls.setTheme('dark');
  appearanceControls.setAppearance({ language: 'pt', timeFormat: '12h' });
  appearanceControls.setAccessibility({ highContrast: true });
  expect(shown()).toMatchObject({ theme: 'dark', language: 'pt', timeFormat: '12h', highContrast: 'true' });
  expect(document.documentElement.lang).toBe('pt-PT');
  expect(localizationService.getLanguage()).toBe('pt');
  expect(dateTimeService.formatEventTime(new Date(2025, 5, 14, 19, 5))).toBe('7:05 p.m.');
  expect(setLocale.mock.lastCall).toEqual(['pt']);
});

test('a small window has the look that people chose for it, and changes no settings', async () => {
  stop();
  appearanceControls.setTheme('dark');
  const preferences = { theme: 'light', compactDensity: true };
  let tell = (_event: { topic: string }) => {};
  const onSync = (listener: typeof tell) => {
    tell = listener;
  };
  vi.stubGlobal('zuvanDesktop', { companion: { getPreferences: async () => preferences, onSync } });
  stop = followAppearance(createCompanionLook());
  expect(shown().theme).toBe('dark');
  await expect.poll(shown).toMatchObject({ theme: 'light', density: 'compact' });
  preferences.theme = 'dark';
  tell({ topic: 'preferences' });
  await expect.poll(() => shown().theme).toBe('dark');
  expect(settingsService.getSettings().appearanceSettings.density).toBe('comfortable');
});

test('the window’s scale is stored only when the host has taken it', async () => {
  setInterfaceScale.mockResolvedValueOnce({ ok: true, scale: 1.25 });
  expect(await appearanceControls.setInterfaceScale(1.25)).toBe(true);
  appearanceControls.setTheme('dark');
  setInterfaceScale.mockRejectedValueOnce(new Error('closed'));
  expect(await appearanceControls.reset()).toBe(false);
  expect(shown()).toMatchObject({ interfaceScale: '1.25', themePreference: 'dark' });
  setInterfaceScale.mockResolvedValueOnce({ ok: true, scale: 1 });
  expect(await appearanceControls.reset()).toBe(true);
  expect(shown()).toMatchObject({ interfaceScale: '1', themePreference: 'system' });
});
