import { expect, test } from 'vitest';
import { isWindowStateVisible, normalizeWindowState } from './windowState.ts';

const place = { width: 1200, height: 800, x: -10, y: 20 };

test.each([
  [
    { ...place, width: '1500.4', height: 100, more: 1 },
    { ...place, width: 1500, height: 700, isMaximized: false },
  ],
  [
    { ...place, x: null, isMaximized: 'yes' },
    { ...place, x: 0, isMaximized: true },
  ],
  [{ ...place, width: 'wide' }, null],
  [{ width: 1200, height: 800 }, null],
  [[place], null],
])('%j is read as %j', (stored, state) => {
  expect(normalizeWindowState(stored)).toEqual(state);
});

test.each([
  ['by a corner of 120 pixels', { x: 1800, y: 920 }, true],
  ['by less than that', { x: 1801, y: 920 }, false],
  ['on a second display to the left', { x: -1900, y: 0 }, true],
  ['on none', { x: 0, y: 5000 }, false],
])('a window is seen %s', (_, corner, visible) => {
  const displays = [
    { x: 0, y: 0, width: 1920, height: 1040 },
    { x: -1920, y: 0, width: 1920, height: 1040 },
  ];
  expect(isWindowStateVisible({ ...place, ...corner }, displays)).toBe(visible);
});
