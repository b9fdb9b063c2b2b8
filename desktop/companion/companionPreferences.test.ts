/*
 * Checks how `safePreferences` mends stored values. `toMatchObject` compares only the fields named
 * in a row, so the other defaults don't have to be repeated.
 */
import { expect, test } from 'vitest';
import { safePreferences } from './companionPreferences.ts';

// The first three process names all become `game`, `-x` starts with a forbidden character and 7
// isn't text, so one name is left.
test.each([
  [{ windowOpacity: 0.92 }, { windowOpacity: 1 }],
  [{ windowOpacity: 0.923 }, { windowOpacity: 0.92 }],
  [{ windowOpacity: 0.5 }, { windowOpacity: 0.85 }],
  [{ windowOpacity: '1' }, { windowOpacity: 1 }],
  [{ gamingAutoDetect: true }, { gamingAutoDetect: false }],
  [{ gamingAutoDetect: true, gamingAutoDetectionExplicit: true }, { gamingAutoDetect: true }],
  [{ gamingProcessNames: ['Game.EXE', 'game', ' game.exe ', '-x', 7] }, { gamingProcessNames: ['game'] }],
  [{ shortcuts: { toggleMode: 'Alt+K', quickReply: '!' } }, { shortcuts: { toggleMode: 'Alt+K' } }],
  ['nothing', { closeToTray: true, dockEdge: 'right', startupMode: 'main' }],
])('%j reads as %j', (stored, preferences) => {
  expect(safePreferences(stored)).toMatchObject(preferences);
});
