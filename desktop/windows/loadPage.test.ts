import { EventEmitter } from 'node:events';
import { app, dialog } from 'electron';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setMainLocale, translateMain } from '../texts/mainLocale.ts';
import { loadPage } from './loadPage.ts';

const windowWithout = (code: string) =>
  Object.assign(new EventEmitter(), {
    isDestroyed: () => false,
    loadURL: vi.fn().mockRejectedValue(Object.assign(new Error(code), { code })),
  });

beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(dialog, 'showErrorBox').mockReturnValue();
  vi.spyOn(app, 'quit').mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  // Other tests read the same language.
  setMainLocale('en');
  Object.defineProperty(app, 'isPackaged', { value: false, configurable: true });
});

test('an installed application without its page says so in the person’s language, and ends', async () => {
  setMainLocale('de');
  Object.defineProperty(app, 'isPackaged', { value: true, configurable: true });
  await loadPage(windowWithout('ERR_ABORTED') as never);
  expect(app.quit).not.toHaveBeenCalled();
  await loadPage(windowWithout('ERR_FILE_NOT_FOUND') as never);
  expect(dialog.showErrorBox).toHaveBeenCalledExactlyOnceWith('Corvela', translateMain('start.noPage', 'de'));
  expect(app.quit).toHaveBeenCalledOnce();
});

test('a developer’s page is tried again until the window closes', async () => {
  vi.useFakeTimers();
  const window = windowWithout('ERR_CONNECTION_REFUSED');
  await loadPage(window as never);
  await vi.runOnlyPendingTimersAsync();
  expect(window.loadURL).toHaveBeenCalledTimes(2);
  window.emit('closed');
  await vi.runOnlyPendingTimersAsync();
  expect(window.loadURL).toHaveBeenCalledTimes(2);
});
