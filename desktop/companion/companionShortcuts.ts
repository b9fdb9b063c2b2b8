import { globalShortcut } from 'electron';
import type { CompanionPreferences } from '../contract/exchanges/companionExchanges.ts';
import { type ShortcutName, shortcutNames } from './companionPreferences.ts';

type Shortcuts = CompanionPreferences['shortcuts'];

interface Needs {
  /** Whether there is something for this key to reach. */
  isWanted(name: ShortcutName): boolean;
  chosen(): Shortcuts;
  press(name: ShortcutName): void;
}

/** In milliseconds: a key that is held is reported again after so long at most, and then this often. */
const longestHold = 1500;
const repeatTime = 100;

/** Windows reports a key again and again while it is held. Whoever holds the one that mutes them would be heard again. */
function onceWhileHeld(act: () => void): () => void {
  let reportedAt = Number.NEGATIVE_INFINITY;
  let second: NodeJS.Timeout | undefined;
  return () => {
    const before = reportedAt;
    reportedAt = performance.now();
    clearTimeout(second);
    const pause = reportedAt - before;
    if (pause > longestHold) act();
    // Only the next report tells whether the key was pressed again or is held.
    else if (pause > repeatTime) second = setTimeout(act, repeatTime);
  };
}

/**
 * Three keys that work in every program, so they are taken from all others, and only while they are of use. Either all of
 * a set are registered or the set before stays.
 */
export function createCompanionShortcuts({ isWanted, chosen, press }: Needs) {
  let registered: { name: ShortcutName; accelerator: string }[] = [];
  // A key may be registered anew by what it does, while it is still held.
  const answers = {
    toggleMode: onceWhileHeld(() => press('toggleMode')),
    quickReply: onceWhileHeld(() => press('quickReply')),
    muteToggle: onceWhileHeld(() => press('muteToggle')),
  };

  function take(name: ShortcutName, accelerator: string): boolean {
    const isTaken = globalShortcut.register(accelerator, answers[name]);
    if (isTaken) registered.push({ name, accelerator });
    return isTaken;
  }

  function unregisterGlobalShortcuts() {
    for (const { accelerator } of registered) globalShortcut.unregister(accelerator);
    registered = [];
  }

  function registerGlobalShortcuts(shortcuts: Shortcuts, names = shortcutNames) {
    const before = registered;
    unregisterGlobalShortcuts();
    try {
      for (const name of names)
        if (!take(name, shortcuts[name])) throw new Error(`Shortcut is unavailable: ${shortcuts[name]}`);
    } catch (error) {
      unregisterGlobalShortcuts();
      for (const { name, accelerator } of before) take(name, accelerator);
      throw error;
    }
  }

  /** Takes the chosen keys or gives them back, as windows come and go. */
  function follow() {
    const wanted = shortcutNames.filter(isWanted);
    if (wanted.join() === registered.map(({ name }) => name).join()) return;
    try {
      registerGlobalShortcuts(chosen(), wanted);
    } catch (error) {
      console.warn('Could not register Companion shortcuts.', error);
    }
  }

  return {
    follow,
    unregisterGlobalShortcuts,
    /**
     * Stores new keys if they can be had. Fails with a sentence when two are the same or another program holds one, and
     * with the error of `store`; the keys before are back then.
     */
    change(shortcuts: Shortcuts, store: () => void) {
      if (new Set(shortcutNames.map(name => shortcuts[name].toLowerCase())).size < shortcutNames.length)
        throw new Error('Companion shortcuts must be unique.');
      // Also while nobody needs them: only so a person hears at once that another program has one.
      registerGlobalShortcuts(shortcuts);
      try {
        store();
      } catch (error) {
        unregisterGlobalShortcuts();
        throw error;
      } finally {
        follow();
      }
    },
  };
}
