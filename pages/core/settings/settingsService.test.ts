/*
 * Exercises the settings service through its public methods, on sample pages that share one
 * storage in memory. A second service on the same browser stands for a restart or for another open
 * page. There is no account client in these tests, so what an account keeps comes from the page's
 * memory or the shared storage. Tests that need a host, a system language or a session storage
 * stub the global for it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { createSettingsService } from './settingsService.ts';
import { createSampleBrowser } from './store/sampleBrowser.ts';

// A stubbed window, navigator or session storage would otherwise reach into the tests that follow.
afterEach(() => vi.unstubAllGlobals());

/**
 * Without an argument the storage starts empty; handing in the browser of an earlier call opens
 * another page on the same items.
 */
function open(browser = createSampleBrowser()) {
  const settings = createSettingsService({ ...browser.openPage(), getClient: () => null });
  return { browser, settings };
}

test('each account finds its own content again, while the device keeps its look', () => {
  const { browser, settings } = open();
  settings.setAccountOwner('ada');
  settings.updateProfileSettings({ displayName: 'Ada' });
  settings.updateNotificationSettings({ muted: true, soundEnabled: false });
  settings.setAccountOwner('bob');
  settings.updateAppearanceSettings({ themeMode: 'dark' });
  // The sound setting belongs to the device and stays off for bob, while the muted state is ada's
  // and falls back to its default.
  expect(settings.getSettings()).toMatchObject({
    profileSettings: { displayName: '' },
    notificationSettings: { muted: false, soundEnabled: false },
  });

  const restarted = open(browser).settings;
  // The new page has no owner yet, so it withholds the account content it finds in the stored
  // document.
  expect(restarted.getSettings().profileSettings.displayName).toBe('');
  // This page loaded bob's document and has never seen ada, so her content has to be found in the
  // storage. The dark theme was chosen under bob and still applies, as it stays with the device.
  expect(restarted.setAccountOwner('ada')).toMatchObject({
    profileSettings: { displayName: 'Ada' },
    notificationSettings: { muted: true },
    appearanceSettings: { themeMode: 'dark' },
  });
});

test('what is chosen before anybody signs in is theirs who do first, also after a restart', () => {
  const { browser, settings: first } = open();
  first.updateFirstLaunchSetupState({ theme: 'dark' });
  first.updateNotificationSettings({ friendRequests: false, muted: true });
  const { settings } = open(browser);
  // Nobody was signed in before either, so this call changes nothing and the early choices keep
  // waiting for an owner.
  settings.setAccountOwner(null, null);
  expect(settings.getSettings().notificationSettings.friendRequests).toBe(false);
  settings.setAccountOwner('ada', 'today');
  // The friend request and muted choices are now marked as not yet sent for ada. The theme from
  // the first setup isn't among them, because appearance changes made without an owner aren't
  // recorded as choices.
  expect(browser.read('zuvan-settings').unsent).toMatchObject({
    appearanceSettings: {},
    notificationSettings: { friendRequests: false, muted: true },
  });
  const choices = () => settings.getSettings().notificationSettings;
  expect(choices()).toMatchObject({ friendRequests: false, muted: true, mentions: true });
  // Signing out of an account starts again with no waiting choices, so bob gets the defaults and
  // nothing of ada's.
  settings.setAccountOwner(null, null);
  settings.setAccountOwner('bob', 'tomorrow');
  expect(choices()).toMatchObject({ friendRequests: true, muted: false });
});

test('pages follow each other, but never with another account’s content', () => {
  const { browser, settings: main } = open();
  const { settings: companion } = open(browser);
  const listener = vi.fn();
  main.setAccountOwner('ada');
  // This also makes the companion's first read, and only that read registers it for storage
  // changes; before it, nothing main writes would arrive.
  companion.setAccountOwner('ada');
  companion.subscribe(listener);
  main.updateProfileSettings({ displayName: 'Ada' });
  main.updateAccessibilitySettings({ highContrast: true });
  // Listeners are handed the very object that getSettings answers, not an equal copy.
  expect(listener.mock.lastCall?.[0]).toBe(companion.getSettings());
  expect(companion.getSettings()).toMatchObject({
    profileSettings: { displayName: 'Ada' },
    accessibilitySettings: { highContrast: true },
  });

  // The companion now stores a document that belongs to nobody. Main takes the device's part from
  // it but keeps its own account content, which is why Ada's name survives there.
  companion.setAccountOwner(null);
  expect(browser.read('zuvan-settings').accessibilitySettings.highContrast).toBe(true);
  expect(main.getSettings().profileSettings.displayName).toBe('Ada');
});

test('parts that are written as they were stay the same for whoever follows them', () => {
  const { settings } = open();
  const { notificationSettings } = settings.getSettings();
  const listener = vi.fn();
  settings.subscribe(listener);
  // Writing the known value builds a new document with equal content. The store then goes on with
  // the one it had, and since it compares by identity, no listener is told.
  settings.updateNotificationSettings({ muted: notificationSettings.muted });
  expect(listener).not.toHaveBeenCalled();
  settings.updateAccessibilitySettings({ highContrast: true });
  expect(listener.mock.lastCall?.[0].notificationSettings).toBe(notificationSettings);
});

test('whoever has gone through the first setup doesn’t begin with it again after a reset', () => {
  const { settings } = open();
  settings.completeFirstLaunchSetup();
  settings.updateAccessibilitySettings({ highContrast: true });
  // The reset carries the state of the first setup over into the new defaults; everything else,
  // such as the contrast, starts anew.
  expect(settings.resetSettings()).toMatchObject({
    firstLaunchSetupCompleted: true,
    firstLaunchSetup: { completed: true },
    accessibilitySettings: { highContrast: false },
  });
});

test('a new document and a reset one speak the system’s language', () => {
  // Has to stand before the first read, because the default document takes its language from the
  // system when it is built.
  vi.stubGlobal('navigator', { language: 'tr-TR' });
  const { settings } = open();
  expect(settings.getSettings()).toMatchObject({
    appearanceSettings: { language: 'tr', languageMode: 'system' },
    firstLaunchSetup: { locale: 'tr' },
  });
  // Choosing a language by hand also moves the first setup's locale, so the two don't disagree.
  settings.updateAppearanceSettings({ language: 'de' });
  expect(settings.getFirstLaunchSetupState().locale).toBe('de');
  expect(settings.resetSettings().appearanceSettings).toMatchObject({ language: 'tr', languageMode: 'system' });
});

test('a damaged document leads to safe mode with defaults', () => {
  const { browser, settings } = open();
  // The service reads the storage only when first asked, so damage done after it was opened is
  // still found.
  browser.items.set('zuvan-settings', '{');
  // The setup's time stamp is made anew with each default document, so only its type can be
  // compared.
  expect(settings.getSettings()).toEqual({
    ...settings.getDefaultSettings(),
    firstLaunchSetup: { ...settings.getDefaultSettings().firstLaunchSetup, updatedAt: expect.any(String) },
  });
  expect(settings.getPersistenceStatus()).toMatchObject({
    local: 'error',
    error: { scope: 'local', code: 'SETTINGS_STORAGE_CORRUPT' },
  });
  // The damaged text is moved to a numbered backup with its length, here 1 for the single brace,
  // and the page doesn't store the defaults in its place.
  expect([...browser.items]).toEqual([
    [expect.stringMatching(/^zuvan-settings\.backup\.\d+$/), expect.stringContaining('"byteLength":1')],
    ['zuvan:safe-mode:forced', 'true'],
    ['zuvan:safe-mode:reason', 'corrupted_local_settings'],
  ]);
});

test('takes over what the first versions stored', () => {
  const { browser, settings } = open();
  browser.items.set('zuvan-theme', 'dark');
  expect(settings.getSettings()).toMatchObject({ theme: 'dark', appearanceSettings: { themeMode: 'system' } });
  // Reading is enough to convert: the old key is gone and a single document remains.
  expect([...browser.items.keys()]).toEqual(['zuvan-settings']);
});

test('goes on without a storage, and does not call the first setup done', () => {
  const settings = createSettingsService({
    getClient: () => null,
    onStorageChange() {},
    // This storage can be read but refuses each write, unlike a missing one, which would be
    // reported as unavailable.
    getStorage: () =>
      ({
        getItem: () => null,
        setItem() {
          throw new Error('full');
        },
      }) as unknown as Storage,
  });
  expect(settings.updateAppearanceSettings({ density: 'compact' }).appearanceSettings.density).toBe('compact');
  expect(settings.getPersistenceStatus().error?.code).toBe('SETTINGS_STORAGE_WRITE_FAILED');
  // Completion is saved before it is shown, so a failed save leaves the setup open, whereas the
  // density above was kept in memory.
  expect(settings.completeFirstLaunchSetup()).toMatchObject({
    ok: false,
    settings: { firstLaunchSetupCompleted: false },
  });
});

test('hands the device’s part to the host and tells when it refuses', async () => {
  // The host fails on the first call and accepts the later ones, so one test sees the error both
  // come and go.
  const set = vi.fn().mockRejectedValueOnce(new Error('closed')).mockResolvedValue({ ok: true });
  vi.stubGlobal('window', { zuvanDesktop: { settings: { set } } });
  const { settings } = open();
  const error = () => settings.getPersistenceStatus().error;
  settings.updateNotificationSettings({ quietHours: { enabled: true } });
  // The update doesn't wait for the host, so the outcome has to be waited for here.
  await vi.waitFor(() => expect(error()).toEqual({ scope: 'device', code: 'SETTINGS_DEVICE_WRITE_FAILED' }));
  settings.updateNotificationSettings({ trayBadge: false });
  await vi.waitFor(() => expect(error()).toBeNull());
  // The host gets the whole device part each time, not just the change: quiet hours are still
  // enabled from the first update and the tray badge is off from the second. The muted state is
  // the account's and is not sent.
  expect(set.mock.lastCall?.[0]).toEqual({
    nativeDesktopEnabled: true,
    soundEnabled: true,
    notifyWhileFocused: true,
    taskbarFlash: true,
    trayBadge: false,
    titlebarBadge: true,
    quietHours: {
      enabled: true,
      startTime: '22:00',
      endTime: '07:00',
      applyTo: 'normal_messages_only',
      allowMentions: true,
    },
  });
});

test('opens the settings once at the wanted place', () => {
  const items = new Map<string, string>();
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, value: string) => items.set(key, value),
    removeItem: (key: string) => items.delete(key),
  });
  const { settings } = open();
  settings.requestInitialSection('Admin Operations');
  settings.requestInitialFocus('voice-output');
  // The first call removes the request, so the second finds none and falls back to 'Appearance'.
  expect([settings.consumeInitialSection(), settings.consumeInitialSection()]).toEqual(['Account', 'Appearance']);
  expect([settings.consumeInitialFocus(), settings.consumeInitialFocus()]).toEqual(['voice-output', null]);
});
