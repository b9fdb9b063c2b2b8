import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createDesktopBehavior, normalizeDesktopBehavior } from './desktopBehaviorService.ts';

let settings: Record<string, unknown>;
let hasTray: boolean;
const set = vi.fn(async (patch: object) => {
  settings = { ...settings, ...patch };
  return { ok: true, settings };
});

beforeEach(() => {
  set.mockClear();
  hasTray = true;
  settings = { closeBehavior: 'tray', startupVisibility: 'tray', startupDestination: 'messages' };
  vi.stubGlobal('window', {
    zuvanDesktop: {
      getRuntimeInfo: () => ({ platform: 'linux' }),
      settings: { get: async () => ({ ok: true, settings }), set },
      startup: { getState: async () => ({ ok: true, supported: false, enabled: false }) },
      tray: { setCloseToTray: async (enabled: boolean) => ({ ok: true, enabled, supported: hasTray }) },
    },
  });
});
afterEach(() => vi.unstubAllGlobals());

test('what the host has not told yet is not overwritten', async () => {
  const behavior = createDesktopBehavior();
  await behavior.rememberSafeLocation('feed');
  expect(await behavior.refresh()).toMatchObject({
    closeBehavior: 'tray',
    startupDestination: 'messages',
    lastSafeLocation: 'feed',
    startupCapability: 'unsupported',
    trayAvailable: true,
    isKnown: true,
  });
  await behavior.rememberSafeLocation('settings' as 'feed');
  expect(set).toHaveBeenCalledTimes(1);
});

test('what somebody has chosen in a small window meanwhile is not overwritten', async () => {
  const behavior = createDesktopBehavior();
  await behavior.refresh();
  settings = { ...settings, closeBehavior: 'quit' };
  await behavior.rememberSafeLocation('feed');
  expect(settings).toMatchObject({ closeBehavior: 'quit', closeToTray: false, lastSafeLocation: 'feed' });
});

test('two changes at the same moment both hold', async () => {
  const behavior = createDesktopBehavior();
  await Promise.all([
    behavior.rememberSafeLocation('communities'),
    behavior.updatePreferences({ startupVisibility: 'normal' }),
  ]);
  expect(behavior.getSnapshot()).toMatchObject({ lastSafeLocation: 'communities', startupVisibility: 'normal' });
  expect(settings).toMatchObject({ lastSafeLocation: 'communities', startupVisibility: 'normal' });
});

test('no window hides in a tray that isn’t there', async () => {
  hasTray = false;
  const behavior = createDesktopBehavior();
  expect(await behavior.updatePreferences({ closeBehavior: 'tray' })).toMatchObject({ closeBehavior: 'quit' });
  expect(settings).toMatchObject({ closeBehavior: 'quit', closeToTray: false });
});

test('without a host nothing is known', async () => {
  vi.stubGlobal('window', {});
  const behavior = createDesktopBehavior();
  const nothing = { isKnown: false, startupCapability: 'unsupported', trayAvailable: false };
  expect(await behavior.refresh()).toMatchObject(nothing);
  expect(await behavior.setLaunchAtStartup(true)).toMatchObject(nothing);
});

test.each([
  [{ closeToTray: false, launchMinimized: true }, 'quit', 'tray'],
  [{}, 'tray', 'normal'],
  [{ closeBehavior: 'tray', closeToTray: false }, 'tray', 'normal'],
])('%j means %s and %s', (stored, closeBehavior, startupVisibility) => {
  expect(normalizeDesktopBehavior(stored)).toMatchObject({ closeBehavior, startupVisibility });
});
