import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { app } from 'electron';
import { expect, test, vi } from 'vitest';
import { safePreferences } from '../companion/companionPreferences.ts';
import type { CompanionWindowManager } from '../companion/companionWindowManager.ts';
import type { Caller } from '../exchanges/handlers.ts';
import { readDeviceLocalSettings } from '../settings/deviceLocalSettingsStore.ts';
import type { MainWindow } from '../windows/mainWindow.ts';
import { createCompanionHandlers } from './companionHandlers.ts';

test('whoever wants no tray in the settings of small windows finds nothing there after closing the last one', async () => {
  const userData = mkdtempSync(join(tmpdir(), 'companion-'));
  const getPath = vi.spyOn(app, 'getPath').mockReturnValue(userData);
  const companions = { setPreferences: safePreferences } as unknown as CompanionWindowManager;
  const handlers = createCompanionHandlers(companions, {} as MainWindow);
  await handlers.companionSetPreferences({} as Caller, { closeToTray: false });
  expect(readDeviceLocalSettings().closeBehavior).toBe('quit');
  await handlers.companionSetPreferences({} as Caller, { alwaysOnTop: true });
  expect(readDeviceLocalSettings().closeBehavior).toBe('quit');
  getPath.mockRestore();
  rmSync(userData, { recursive: true });
});
