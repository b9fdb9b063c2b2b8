import { EventEmitter } from 'node:events';
import type { BrowserWindow } from 'electron';
import { expect, test } from 'vitest';
import { endWithSession } from './endWithSession.ts';

test('a page hears of the end of the session, and has time for it before the system ends the process', () => {
  let told = Number.POSITIVE_INFINITY;
  const close = ({ waitForBeforeUnload = false } = {}) => {
    if (waitForBeforeUnload) told = performance.now();
  };
  const window = Object.assign(new EventEmitter(), { webContents: { close } });
  endWithSession(window as unknown as BrowserWindow, 50);
  window.emit('session-end');
  expect(performance.now() - told).toBeGreaterThan(45);
});
