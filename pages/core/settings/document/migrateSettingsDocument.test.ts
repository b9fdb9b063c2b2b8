/*
 * Feeds stored documents of several versions through migration and checks what comes out. The
 * first table looks at the notification settings alone, the second at whole documents under a
 * fixed system language. The second also runs each result through the normaliser again, which must
 * change nothing.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { migrateSettingsDocument } from './migrateSettingsDocument.ts';
import { normalizeSettingsDocument } from './normalizeSettingsDocument.ts';

// Takes the stubbed navigator away again, so that one test's system language doesn't reach the
// next.
afterEach(() => vi.unstubAllGlobals());

/**
 * Without this mode the normaliser would put the system language in place of a stored one such as
 * 'fr'.
 */
const manual = { languageMode: 'manual' };

// Rows at version 15 run no migration step, so they show what the normaliser does by itself. The
// row at version 3 starts with the step that sets allowMentionsFromMutedScopes to true.
test.each<[string, Record<string, unknown>, object]>([
  [
    'allowed mentions',
    notifications(3, { allowMentionsFromMutedScopes: false }),
    { allowMentionsFromMutedScopes: true },
  ],
  ['quiet sounds', notifications(8, { quietHours: { applyTo: 'sounds_only_placeholder' } }), quiet('sounds_only')],
  ['an unknown quiet', notifications(15, { quietHours: { applyTo: 'all' } }), quiet('normal_messages_only')],
  ['security alerts', notifications(15, { securityAlerts: false }), { securityAlerts: true }],
])('reads %s', (_, stored, expected) =>
  expect(migrateSettingsDocument(stored).notificationSettings).toMatchObject(expected),
);

// A row without schemaVersion counts as version 0 and passes through all the steps.
test.each<[string, Record<string, unknown>, object]>([
  [
    'the older theme wins over a theme mode that came later',
    { schemaVersion: 7, theme: 'dark', appearanceSettings: { themeMode: 'light' } },
    { appearanceSettings: { themeMode: 'dark' } },
  ],
  [
    'a language without a mode was chosen',
    { schemaVersion: 10, appearanceSettings: { language: 'tr' } },
    { appearanceSettings: { language: 'tr', ...manual } },
  ],
  [
    'no language follows the system',
    { appearanceSettings: { density: 'compact' } },
    { appearanceSettings: { language: 'de', languageMode: 'system', density: 'compact' } },
  ],
  [
    'an older setup counts only as done or not',
    { schemaVersion: 11, firstLaunchSetupCompleted: true, firstLaunchSetup: { currentStep: 'appearance' } },
    { firstLaunchSetup: { completed: true, currentStep: 'ready' } },
  ],
  [
    'larger text has a size now',
    { schemaVersion: 1, accessibilitySettings: { largerText: true, interfaceScale: 1.5 } },
    { accessibilitySettings: { textSize: 'large', interfaceScale: 1, highContrast: false } },
  ],
  [
    'a later version keeps what it knows',
    { schemaVersion: 16, later: [1], appearanceSettings: { language: 'fr', ...manual } },
    { schemaVersion: 15, later: [1], appearanceSettings: { language: 'fr' } },
  ],
  [
    'a version that never was gives the defaults',
    { schemaVersion: 2.5, theme: 'dark' },
    { theme: 'light', appearanceSettings: { themeMode: 'system' } },
  ],
  [
    'tags are texts, and twelve',
    { profileSettings: { displayName: 7, tags: [1, ...Array(15).fill('tag')] } },
    { profileSettings: { displayName: 7, status: 'online', tags: Array(12).fill('tag') } },
  ],
  [
    'translation is on only when switched on',
    { translationSettings: { enabled: 'yes', targetLanguage: 'ja', feed: false } },
    { translationSettings: { enabled: false, targetLanguage: 'app', feed: false, communities: true } },
  ],
])('%s', (_, stored, expected) => {
  // Fixes the system language: 'de-AT' becomes 'de' on any machine.
  vi.stubGlobal('navigator', { language: 'de-AT' });
  const document = migrateSettingsDocument(stored);
  // Only the named fields are compared, but an array must match in full, so twelve tags means
  // exactly twelve.
  expect(document).toMatchObject(expected);
  // A document that changed on a second pass would drift each time it is read and stored.
  expect(normalizeSettingsDocument(document)).toEqual(document);
});

function notifications(schemaVersion: number, notificationSettings: object) {
  return { schemaVersion, notificationSettings };
}

/**
 * The switch and the start time aren't in the stored rows; they have to come from the defaults.
 */
function quiet(applyTo: string) {
  return { quietHours: { enabled: false, startTime: '22:00', applyTo } };
}
