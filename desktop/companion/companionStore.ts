/*
 * Keeps the preferences and window places in memory and writes both to one JSON file in the user
 * data folder at each change. Reading happens once, at opening, and puts defaults in place of what
 * can't be used. The two ways to save treat a failed write differently: a place is kept in memory
 * with a warning, while preferences stay as they were and the caller gets an error.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { app, type Rectangle } from 'electron';
import type { CompanionPreferences } from '../contract/exchanges/companionExchanges.ts';
import { isRecord } from '../contract/exchanges/reader.ts';
import { writeFileAtomically } from '../files/atomicFile.ts';
import { safePreferences } from './companionPreferences.ts';

export type CompanionStore = ReturnType<typeof openCompanionStore>;

/** The preferences of companion windows and where each was left. The file is read once. */
export function openCompanionStore() {
  const file = join(app.getPath('userData'), 'companion-window-state.v1.json');
  const stored = readRecord(file);
  let preferences = safePreferences(stored.preferences);
  let windows = readPlaces(stored.windows);

  // Takes the preferences as an argument so that new ones can be written before they count; the
  // places are the current ones.
  const write = (next: CompanionPreferences) =>
    writeFileAtomically(file, JSON.stringify({ version: 1, preferences: next, windows }, null, 2));

  return {
    // A getter, so that a reader gets the latest preferences and not those from the opening.
    get preferences() {
      return preferences;
    },
    boundsOf: (key: string): Rectangle | undefined => windows[key],

    saveBounds(key: string, bounds: Rectangle) {
      // Set before writing: if that fails, the place still holds for this run and goes along with
      // the next write.
      windows = { ...windows, [key]: bounds };
      try {
        write(preferences);
      } catch (error) {
        console.warn('Could not persist Companion window state.', error);
      }
    },

    savePreferences(next: CompanionPreferences) {
      try {
        write(next);
      } catch (cause) {
        throw new Error('COMPANION_PREFERENCES_PERSISTENCE_FAILED', { cause });
      }
      // Reached only after a successful write, so memory never runs ahead of the file here.
      preferences = next;
    },
  };
}

function readRecord(file: string): Record<string, unknown> {
  try {
    const stored: unknown = JSON.parse(readFileSync(file, 'utf8'));
    return isRecord(stored) ? stored : {};
  } catch {
    // A first start has no file, and a broken one is replaced by the next change.
    return {};
  }
}

function readPlaces(value: unknown): Record<string, Rectangle> {
  const places = Object.entries(isRecord(value) ? value : {}).flatMap(([key, place]) => {
    const { x, y, width, height } = isRecord(place) ? place : {};
    // One missing or non-numeric side drops the whole place, and the others stay. Whether a place
    // still lies on a screen isn't tested.
    return [x, y, width, height].every(Number.isFinite) ? [[key, { x, y, width, height }]] : [];
  });
  return Object.fromEntries(places);
}
