/*
 * Checks which keys are registered after windows come and go, after a change, and after a failure
 * halfway, and then how often a held key acts. Each test starts with the first set registered
 * through `follow`, and changes `hasWindows`, `alwaysWanted` or `chosen` before it calls `follow`
 * or `choose` again. Handlers are read from the `shortcuts` map to simulate presses.
 */
import { globalShortcut } from 'electron';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { shortcuts } from '#local/shell/desktop/globalShortcut.ts';
import { createCompanionShortcuts } from './companionShortcuts.ts';

const first = { toggleMode: 'Alt+K', quickReply: 'Alt+L', muteToggle: 'Alt+M' };
/**
 * Shares `Alt+L` with the first set, so a change also has to take a key again that it has just
 * given back.
 */
const second = { toggleMode: 'Alt+Y', quickReply: 'Alt+L', muteToggle: 'Alt+X' };
/**
 * Lists keys in this fixed order, not in the order of registration, and includes those another
 * program holds.
 */
const taken = () => ['Alt+K', 'Alt+L', 'Alt+M', 'Alt+X', 'Alt+Y'].filter(key => globalShortcut.isRegistered(key));

let hasWindows: boolean;
let alwaysWanted: string;
let chosen: typeof first;
const press = vi.fn();
let keys: ReturnType<typeof createCompanionShortcuts>;

beforeEach(() => {
  hasWindows = true;
  alwaysWanted = '';
  chosen = first;
  // The callbacks read the variables at each call, so a test can change them without building the
  // keys anew.
  keys = createCompanionShortcuts({
    isWanted: name => hasWindows || name === alwaysWanted,
    chosen: () => chosen,
    press,
  });
  keys.follow();
});

afterEach(() => {
  globalShortcut.unregisterAll();
});

const choose = (shortcuts: typeof first) => keys.change(shortcuts, () => (chosen = shortcuts));

test('other programs have their keys back while there are no small windows', () => {
  expect(taken()).toEqual(Object.values(first));
  hasWindows = false;
  keys.follow();
  expect(taken()).toEqual([]);
  // The new keys are registered for a moment, stored, and given back because none is wanted.
  choose(second);
  expect(taken()).toEqual([]);
  hasWindows = true;
  keys.follow();
  expect(taken()).toEqual(['Alt+L', 'Alt+X', 'Alt+Y']);
});

test('a key that is of use without small windows is kept, and the others are given back', () => {
  alwaysWanted = 'toggleMode';
  hasWindows = false;
  keys.follow();
  expect(taken()).toEqual(['Alt+K']);
  choose(second);
  expect(taken()).toEqual(['Alt+Y']);
});

test('a key that is of use stays when another program holds one that comes with the small windows', () => {
  alwaysWanted = 'toggleMode';
  hasWindows = false;
  keys.follow();
  // Plays the other program. `follow` only warns when it then fails, so nothing is thrown, and the
  // `Alt+M` in the result is this one.
  globalShortcut.register('Alt+M', () => {});
  hasWindows = true;
  keys.follow();
  expect(taken()).toEqual(['Alt+K', 'Alt+M']);
});

test('the keys before stay when another program holds one of the new ones', () => {
  globalShortcut.register('Alt+X', () => {});
  // `Alt+Y` and `Alt+L` are already taken when `Alt+X` fails, so both have to be released before
  // the first set returns.
  expect(() => choose(second)).toThrow('Shortcut is unavailable: Alt+X');
  expect(taken()).toEqual([...Object.values(first), 'Alt+X']);
});

test('the keys before stay when two are the same or the new ones cannot be stored', () => {
  // Differs from `Alt+K` only in case, which must count as the same key.
  expect(() => choose({ ...first, quickReply: 'alt+k' })).toThrow('Companion shortcuts must be unique.');
  const fail = () => {
    throw new Error('The disk is full.');
  };
  expect(() => keys.change(second, fail)).toThrow('The disk is full.');
  expect(taken()).toEqual(Object.values(first));
});

// The first report acts at once. In the first row the one at 500 only starts a timer, which the
// one at 533 cancels. In the third, the one at 800 comes 267 after the last, and nothing follows
// to cancel it, so it acts too.
test.each([
  ['is held', [0, 500, 533, 566, 600], 1],
  ['is held where the system waits longest', [0, 1010, 1043], 1],
  ['is held and then pressed again', [0, 500, 533, 800], 2],
  ['is pressed twice', [0, 250], 2],
])('a key that %s does so much', (_, reports, times) => {
  vi.useFakeTimers();
  press.mockClear();
  const start = performance.now();
  for (const at of reports) {
    vi.advanceTimersByTime(start + at - performance.now());
    shortcuts.get('Alt+M')!();
  }
  // Lets a waiting second press act before the calls are counted.
  vi.runAllTimers();
  vi.useRealTimers();
  expect(press).toHaveBeenCalledTimes(times);
});
