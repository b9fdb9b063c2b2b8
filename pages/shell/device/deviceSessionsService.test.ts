import { afterAll, afterEach, expect, test, vi } from 'vitest';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import { user_device_sessions } from '#local/backend/modules/people/devices.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { createDeviceSessions } from './deviceSessionsService.ts';

const world = openSmallWorld();
afterEach(() => void vi.useRealTimers());
afterAll(() => {
  vi.unstubAllGlobals();
});

const { id } = smallPeople.ben;

test('a device learns that its session was ended elsewhere, also after a lost connection', async () => {
  const storage = stubLocalStorage();
  storage.items.set('zuvan.sessionDevice.v2', 'no.id');
  const onRevoked = vi.fn();
  const devices = createDeviceSessions({ getClient: () => world.ben });
  const stop = devices.subscribeToCurrentSessionRevocation(id, onRevoked);
  const rows = () => world.db(user_device_sessions).where({ user_id: id });
  await vi.waitFor(() => expect(rows()).toHaveLength(1));
  const deviceId = rows()[0]!.device_id;
  expect(deviceId).toMatch(/^desktop_[\da-f]{32}$/);
  expect(storage.items.get('zuvan.sessionDevice.v2')).toBe(deviceId);

  await call(world.ben, 'register_current_device_session', {
    target_device_id: 'another-device',
    target_device_label: '',
    target_platform_label: '',
    target_runtime_label: '',
  });
  const revoke = (device_id: string) =>
    world.db(user_device_sessions).update({ user_id: id, device_id }, { revoked_at: new Date().toISOString() });
  revoke('another-device');
  revoke(deviceId);
  await vi.waitFor(() => expect(onRevoked).toHaveBeenCalledTimes(1));

  world.trouble.closeChannels();
  await vi.waitFor(() => expect(onRevoked).toHaveBeenCalledTimes(2));
  expect(rows().find(({ device_id }) => device_id === deviceId)?.revoked_at).toBeTruthy();
  stop();
});

test('a device that couldn’t be registered tries again while it stays connected', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  stubLocalStorage();
  const own = { user_id: smallPeople.dora.id };
  const mend = world.trouble.refuse('rpc/register_current_device_session', 503);
  const ask = vi.spyOn(world.dora, 'rpc');
  const stop = createDeviceSessions({ getClient: () => world.dora }).subscribeToCurrentSessionRevocation(
    own.user_id,
    vi.fn(),
  );
  await vi.waitFor(() => expect(ask).toHaveBeenCalled());
  await ask.mock.results[0]!.value;
  mend();
  expect(world.db(user_device_sessions).where(own)).toEqual([]);
  await vi.advanceTimersByTimeAsync(60_000);
  await vi.waitFor(() => expect(world.db(user_device_sessions).where(own)).toHaveLength(1));
  stop();
});
