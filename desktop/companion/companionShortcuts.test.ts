import { globalShortcut } from 'electron';
import { afterEach, expect, test } from 'vitest';
import { createCompanionShortcuts } from './companionShortcuts.ts';

const shortcuts = { toggleMode: 'Alt+K', quickReply: 'Alt+L', muteToggle: 'Alt+M' };
const taken = () => Object.values(shortcuts).filter(accelerator => globalShortcut.isRegistered(accelerator));

afterEach(() => {
  globalShortcut.unregisterAll();
});

test('other programs keep their keys while there are no small windows', () => {
  createCompanionShortcuts(false, () => {}).register(shortcuts);
  expect(taken()).toEqual([]);
});

test('the keys before stay when another program holds one of the new ones', () => {
  const keys = createCompanionShortcuts(true, () => {});
  keys.register(shortcuts);
  globalShortcut.register('Alt+X', () => {});
  expect(() => keys.register({ ...shortcuts, toggleMode: 'Alt+Y', muteToggle: 'Alt+X' })).toThrow('Alt+X');
  expect(taken()).toEqual(Object.values(shortcuts));
  expect(globalShortcut.isRegistered('Alt+Y')).toBe(false);
});
