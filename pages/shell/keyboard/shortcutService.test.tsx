import { act } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { PageStorage } from '#core/storage/pageStorage.ts';
import { renderInShell } from '../start/renderInShell.tsx';
import { createShortcutService, type ShortcutAction, shortcutService } from './shortcutService.ts';
import { useShortcutLabel } from './useShortcutLabel.ts';

const key = 'zuvan:keyboard-shortcuts:v1';
const press = (name: string, modifiers: KeyboardEventInit = {}) =>
  new KeyboardEvent('keydown', { key: name, ...modifiers });
const ctrl = { ctrlKey: true };
const labelOf = (action: ShortcutAction) => shortcutService.getSnapshot().find(one => one.action === action)?.label;

const Hint = () => useShortcutLabel('lockApp');

beforeEach(() => localStorage.clear());

test.each([
  ['{"commandPalette":"Ctrl+k"}', 'Ctrl + K'],
  ['{"commandPalette":"Alt + ArrowUp"}', 'Alt + Up'],
  ['{"commandPalette":"ctrl+k"}', 'ctrl + K'],
  ['{"commandPalette":"Ctrl + W"}', 'Ctrl + K'],
  ['{"commandPalette":7}', 'Ctrl + K'],
  ['{', 'Ctrl + K'],
])('%s opens the palette with %s', (stored, label) => {
  localStorage.setItem(key, stored);
  expect(labelOf('commandPalette')).toBe(label);
});

test.each<[string, KeyboardEventInit, string | null]>([
  ['k', { shiftKey: true, ctrlKey: true }, 'Ctrl + Shift + K'],
  ['ArrowUp', { altKey: true }, 'Alt + Up'],
  [' ', ctrl, 'Ctrl + Space'],
  ['л', { ...ctrl, code: 'KeyK' }, 'Ctrl + K'],
  ['Escape', {}, 'Escape'],
  ['K', { shiftKey: true }, null],
  ['Control', ctrl, null],
  ['Dead', ctrl, null],
  ['@', { ...ctrl, altKey: true, modifierAltGraph: true }, null],
])('pressing "%s" with %j makes %s', (name, modifiers, label) => {
  expect(shortcutService.bindingFromKeyboardEvent(press(name, modifiers))).toBe(label);
});

test('takes a new combination, keeps it and tells everybody', () => {
  const { container } = renderInShell(<Hint />);
  act(() => void shortcutService.updateBinding('lockApp', 'Alt + ArrowDown'));
  expect(container.textContent).toBe('Ctrl + Shift + L');
  act(() => void shortcutService.updateBinding('lockApp', 'Alt + ArrowLeft'));
  expect(container.textContent).toBe('Alt + ←');
  expect(shortcutService.matchesEvent('lockApp', press('ArrowLeft', { altKey: true }))).toBe(true);
  expect(JSON.parse(localStorage.getItem(key)!)).toMatchObject({ lockApp: 'Alt + Left', escape: 'Escape' });
  act(() => void shortcutService.resetDefaults());
  expect(container.textContent).toBe('Ctrl + Shift + L');
});

test.each<[ShortcutAction, label: string, reason: string, message: string]>([
  ['escape', 'Ctrl + E', 'INVALID', 'This safety shortcut cannot be changed.'],
  ['voiceMute', 'F5', 'INVALID', 'Use Ctrl, Cmd, or Alt with another key.'],
  ['voiceMute', 'Ctrl + W', 'OS_RESERVED', 'reserved'],
  ['voiceMute', 'Ctrl + Shift + L', 'CONFLICT', 'Already assigned to Lock app.'],
])('%s can’t become %s: %s', (action, label, reason, message) => {
  expect(shortcutService.updateBinding(action, label)).toEqual({
    ok: false,
    reason,
    message: expect.stringContaining(message),
  });
  expect(localStorage).toHaveLength(0);
});

test('says so when nothing can be kept', () => {
  const failed = vi.fn();
  addEventListener('zuvan:device-preference-persistence-failed', failed, { once: true });
  const storage = { read: () => null, readJson: () => undefined, writeJson: () => false } as unknown as PageStorage;
  const result = createShortcutService(storage).updateBinding('lockApp', 'Ctrl + J');
  expect([result, failed.mock.calls.length]).toMatchObject([{ ok: false, reason: 'STORAGE_UNAVAILABLE' }, 1]);
});
