import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { settingsService } from '#core/settings/settingsService.ts';
import { createStore } from '#core/state/store.ts';
import { mutesNothing } from '../routing/notificationPolicyStateService.ts';
import { createNativeNotifications } from './nativeNotificationService.ts';

const show = vi.fn(async (_: object): Promise<object> => ({ ok: true, native: true }));
const isActive = vi.fn(() => false);
let service: ReturnType<typeof createNativeNotifications>;

const runInHost = () => {
  const notifications = { getCapability: async () => ({ ok: true, supported: true }), sendTest: show };
  vi.stubGlobal('window', { zuvanDesktop: { showNotification: show, notifications } });
};

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 0, 5, 23, 0) });
  show.mockClear();
  service = createNativeNotifications({ killSwitches: { isActive }, policy: createStore(mutesNothing) });
  runInHost();
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test('the same one is shown again only after five seconds, unless the host refused it', async () => {
  const notice = { title: 'Ada', body: 'Hello' };
  const attempt = async (request: { title: string; body?: string; tag?: string }) =>
    (await service.showNotification(request)).ok;
  expect([await attempt(notice), await attempt(notice), await attempt({ ...notice, body: 'You' })]).toEqual([
    true,
    false,
    true,
  ]);
  vi.advanceTimersByTime(5_100);
  expect(await attempt(notice)).toBe(true);
  show.mockResolvedValueOnce({ ok: false, error: 'NO' });
  expect([await attempt({ title: 'a', tag: 'call' }), await attempt({ title: 'b', tag: 'call' })]).toEqual([
    false,
    true,
  ]);
});

test.each([
  [{}, {}, false],
  [{ soundEnabled: false }, {}, true],
  [{ soundEnabled: false }, { silent: false }, false],
  [{ quietHours: 'sounds_only' }, {}, true],
  [{ quietHours: 'sounds_only' }, { category: 'mention' }, false],
] as const)(
  'settings %j, request %j: silent %s',
  async ({ quietHours, ...changes }: Record<string, unknown>, request, silent) => {
    const { notificationSettings } = settingsService.getDefaultSettings();
    const night = { enabled: true, startTime: '22:00', endTime: '07:00', allowMentions: true } as const;
    const settings = {
      ...notificationSettings,
      ...changes,
      ...(quietHours ? { quietHours: { ...night, applyTo: 'sounds_only' as const } } : {}),
    };
    await service.showNotification({ title: 'Ada', ...request, routing: { settings } });
    expect(show).toHaveBeenCalledWith(expect.objectContaining({ silent }));
  },
);

test('an emergency switch and the settings keep it from speaking up', async () => {
  isActive.mockReturnValueOnce(true);
  expect(await service.showNotification({ title: 'Ada' })).toMatchObject({ ok: false });
  const settings = { ...settingsService.getDefaultSettings().notificationSettings, enabled: false };
  expect(await service.showNotification({ title: 'Ada', routing: { settings } })).toMatchObject({ ok: false });
  expect(show).not.toHaveBeenCalled();
});

test('the host is asked what it can do before the person is told', async () => {
  expect(service.getStatus()).toMatchObject({ capability: 'native-checking', supported: true });
  expect(await service.requestPermission()).toEqual({ ok: true, permission: 'system-controlled' });
  expect(service.getStatus().capability).toBe('native-available');
});

test('a browser asks for the permission only when the person wants that', async () => {
  const requestPermission = vi.fn(async () => 'granted');
  const opened = vi.fn();
  const Browser = Object.assign(
    class {
      constructor(title: string) {
        opened(title);
      }
    },
    { permission: 'default', requestPermission },
  );
  vi.stubGlobal('window', {});
  vi.stubGlobal('Notification', Browser);
  expect((await service.showNotification({ title: 'Ada' })).reason).toContain('explicit user action');
  expect(requestPermission).not.toHaveBeenCalled();
  expect(await service.requestPermission()).toEqual({ ok: true, permission: 'granted' });
  Browser.permission = 'granted';
  expect(await service.showNotification({ title: 'Ada' })).toMatchObject({ ok: true });
  expect(opened).toHaveBeenCalledWith('Ada');
});
