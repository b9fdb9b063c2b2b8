import { globalShortcut } from 'electron';
import type { CompanionPreferences } from '../contract/exchanges/companionExchanges.ts';
import { type ShortcutName, shortcutNames } from './companionPreferences.ts';

/**
 * Three keys that work in every program, so they are taken from all others. Either all of a set are registered or the set
 * before stays.
 */
export function createCompanionShortcuts(isOffered: boolean, press: (name: ShortcutName) => void) {
  let registered: { name: ShortcutName; accelerator: string }[] = [];

  function take(name: ShortcutName, accelerator: string): boolean {
    const isTaken = globalShortcut.register(accelerator, () => press(name));
    if (isTaken) registered.push({ name, accelerator });
    return isTaken;
  }

  function release() {
    for (const { accelerator } of registered) globalShortcut.unregister(accelerator);
    registered = [];
  }

  return {
    release,
    /** Fails with a sentence when two are the same or another program holds one. */
    register(shortcuts: CompanionPreferences['shortcuts']) {
      if (new Set(shortcutNames.map(name => shortcuts[name].toLowerCase())).size < shortcutNames.length)
        throw new Error('Companion shortcuts must be unique.');
      if (!isOffered) return;
      const before = registered;
      release();
      try {
        for (const name of shortcutNames)
          if (!take(name, shortcuts[name])) throw new Error(`Shortcut is unavailable: ${shortcuts[name]}`);
      } catch (error) {
        release();
        for (const { name, accelerator } of before) take(name, accelerator);
        throw error;
      }
    },
  };
}
