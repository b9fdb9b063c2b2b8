import { describe, expect, it, vi } from 'vitest';
import { createSettingsI18n, settingsGroupLabel, settingsSectionLabel, translateSettings } from './settingsI18n.ts';

describe('translateSettings', () => {
  it('shows English until a language has arrived, and then its texts alone', async () => {
    const texts = {
      'theme.dark': 'Dunkel',
      'logs.filteredCopied': { one: '{{count}} Eintrag', other: '{{count}} Einträge' },
    };
    const i18n = createSettingsI18n({ './texts/de.ts': async () => ({ settingsTexts: texts }) });
    expect(i18n.translateSettings('theme.dark', 'de')).toBe('Dark');
    await i18n.loadSettingsTexts('de-AT');
    expect(i18n.translateSettings('theme.dark', 'de')).toBe('Dunkel');
    expect(i18n.translateSettings('logs.filteredCopied', 'de', { count: 2 })).toBe('2 Einträge');
    expect(i18n.translateSettings('appearance.option.langRu', 'de')).toBe('Русский');
    expect(() => i18n.translateSettings('theme.light', 'de')).toThrow(
      'Missing settings i18n key theme.light for locale de',
    );
  });

  it('tries again after a language failed to load', async () => {
    const load = vi.fn(async () => ({ settingsTexts: { 'theme.dark': 'Oscuro' } }));
    load.mockRejectedValueOnce(new Error('offline'));
    const i18n = createSettingsI18n({ './texts/es.ts': load });
    await i18n.loadSettingsTexts('es');
    expect(i18n.translateSettings('theme.dark', 'es')).toBe('Dark');
    await Promise.all([i18n.loadSettingsTexts('es'), i18n.loadSettingsTexts('es')]);
    expect(i18n.translateSettings('theme.dark', 'es')).toBe('Oscuro');
    expect(load).toHaveBeenCalledTimes(2);
  });

  it('leaves out what has no value', () => {
    const values = { version: '1.0.0', channel: 'stable', legalVersion: undefined };
    expect(translateSettings('legal.footer', 'en', values)).toBe('Corvela 1.0.0 · stable · Legal version ');
  });
});

it('names sections and groups, and shows an unknown group by its id', () => {
  expect(settingsSectionLabel('Privacy & Safety', 'en')).toBe('Privacy & Safety');
  expect(['more', 'toString'].map(id => settingsGroupLabel(id, 'en'))).toEqual(['More', 'toString']);
});
