import { expect, test } from 'vitest';
import { bringLanguage } from '#i18n/locales/bringLanguage.ts';
import { settingsResources } from '#i18n/locales/settingsResources.ts';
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

test.each([
  ['noise', 'en', 'voice.noiseSuppression'],
  ['sound', 'en', 'notifications.sound'],
  ['dark mode', 'en', 'appearance.title'],
  ['Who can write to me?', 'en', 'privacy.dm.label'],
  ['delete my account', 'en', 'privacy.accountDeletion'],
  ['log out', 'en', 'account.logout'],
  ['username', 'en', 'profile.username'],
  ['badges', 'en', 'profile.showBadges'],
  ['Abzeichen', 'de', 'profile.showBadges'],
  ['plan', 'en', 'profile.showPlan'],
  ['Benutzername', 'de', 'profile.username'],
  ['translate', 'en', 'language.translation'],
  ['appeal', 'en', 'cases.title'],
  ['Bildschirm teilen', 'de', 'voice.screenTitle'],
  ['friends online', 'en', 'notifications.pref.friendOnline.label'],
  ['record', 'en', 'recordings.title'],
  ['lock', 'en', 'lock.whenAway'],
  ['2fa', 'de', 'account.emailPassword'],
  ['cookies', 'en', 'nav.section.legal'],
  ['report a problem', 'en', 'nav.section.diagnostics'],
  ['Lärm', 'de', 'voice.noiseSuppression'],
  ['dunkel', 'de', 'appearance.title'],
  ['wer kann mir schreiben', 'de', 'privacy.dm.label'],
  ['Passwort', 'de', 'account.emailPassword'],
  ['кэш', 'ru', 'storage.summary'],
  ['densite', 'fr', 'appearance.density'],
] as const)('“%s” in %s leads to %s first', async (query, language, title) => {
  await bringLanguage(language, settingsResources);
  expect(searchSettings(query, language)[0]?.title).toBe(title);
});

test('takes capital letters as the language does', () => {
  expect(sectionsFor('KISAYOL', 'tr')).toContain('Keyboard Shortcuts');
  expect(sectionsFor('TRAY', 'en')).toContain('Windows & Startup');
});
