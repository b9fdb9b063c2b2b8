import { describe, expect, it } from 'vitest';
import {
  loadSettingsTexts,
  type SettingsTextKey,
  settingsGroupLabel,
  settingsSectionLabel,
  translateSettings,
} from './settingsI18n.ts';

describe('translateSettings', () => {
  it('speaks a language that has arrived', async () => {
    await loadSettingsTexts('de-AT');
    expect(translateSettings('theme.dark', 'de')).toBe('Dunkel');
    expect(translateSettings('logs.filteredCopied', 'de', { count: 2 })).toMatch(/^2 /);
    expect(translateSettings('appearance.option.langRu', 'de')).toBe('Русский');
  });

  it('raises an error for a key that nobody has written a text for', () => {
    expect(() => translateSettings('theme.none' as SettingsTextKey, 'en')).toThrow(
      'Missing settings i18n key theme.none for locale en',
    );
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
