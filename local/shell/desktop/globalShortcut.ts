/*
 * Holds shortcuts by the text of their accelerator in an exported map, so that other code can
 * press one by calling its function.
 */
import type { GlobalShortcut } from 'electron';
import { nameGaps } from '../namedGaps.ts';

export const shortcuts = new Map<string, () => void>();

export const globalShortcut = nameGaps('globalShortcut', {
  register(accelerator: string, press: () => void) {
    // The first registration keeps the accelerator; a later one gets false and its function is
    // dropped.
    if (shortcuts.has(accelerator)) return false;
    shortcuts.set(accelerator, press);
    return true;
  },
  unregister: (accelerator: string) => void shortcuts.delete(accelerator),
  unregisterAll: () => shortcuts.clear(),
  isRegistered: (accelerator: string) => shortcuts.has(accelerator),
} satisfies Partial<GlobalShortcut>);
