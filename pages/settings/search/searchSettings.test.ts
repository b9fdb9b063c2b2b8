import { expect, test } from 'vitest';
import { searchSettings } from './searchSettings.ts';

const sectionsFor = (query: string, language: Parameters<typeof searchSettings>[1] = 'en') =>
  searchSettings(query, language).map(({ section }) => section);

test('finds settings by parts of their words, in the language of the interface, in English and in Turkish', () => {
  expect(sectionsFor('  ')).toEqual([]);
  expect(sectionsFor('theme sistem')).toEqual(['Appearance']);
  expect(sectionsFor('tray')).toContain('Windows & Startup');
  expect(sectionsFor('gizlilik', 'de')).toEqual(['Privacy Documents', 'Privacy & Safety', 'Legal']);
  expect(sectionsFor('tray unicorn')).toEqual([]);
});

test('takes capital letters as the language does', () => {
  expect(sectionsFor('KISAYOL', 'tr')).toContain('Keyboard Shortcuts');
  expect(sectionsFor('TRAY', 'en')).toContain('Windows & Startup');
});
