import { expect, test, vi } from 'vitest';
import { createDeviceStorage } from '#core/storage/sampleStorage.ts';
import { createCameraCheck } from './cameraCheck.ts';
import { TestMediaTrack } from './testMediaTrack.ts';

const camera = (deviceId: string, label: string) => ({ kind: 'videoinput', deviceId, label, groupId: deviceId });
const builtIn = camera('built-in', 'Built-in camera');
const desk = camera('desk', 'Desk camera');

/** A machine whose cameras come and go. */
class Machine extends EventTarget {
  devices = [builtIn, desk];
  opened: TestMediaTrack[] = [];
  answer: Promise<void> | undefined;
  refusal: string | undefined;
  permission = 'granted';
  storage = createDeviceStorage();

  readonly enumerateDevices = async () => this.devices;
  readonly getUserMedia = async () => {
    await this.answer;
    if (this.refusal) throw new DOMException('Refused', this.refusal);
    const track = new TestMediaTrack('video');
    this.opened.push(track);
    return { getTracks: () => [track], getVideoTracks: () => [track] };
  };

  plug(...devices: (typeof builtIn)[]) {
    this.devices = devices;
    this.dispatchEvent(new Event('devicechange'));
  }

  start() {
    return createCameraCheck({
      media: this as unknown as MediaDevices,
      permissions: { query: async () => Object.assign(new EventTarget(), { state: this.permission }) as never },
      storage: this.storage,
    });
  }
}

const areLive = (machine: Machine) => machine.opened.map(({ readyState }) => readyState === 'live');

test('a chosen camera is used again after a restart, and when it returns', async () => {
  const machine = new Machine();
  machine.storage.writeJson('zuvan.meeting-prejoin.v1', { joinMuted: false });
  const before = machine.start();
  await before.refreshDevices();
  expect(await before.selectCamera('nowhere')).toBe(false);
  expect(await before.selectCamera('desk')).toBe(true);
  expect(machine.storage.readJson('zuvan.meeting-prejoin.v1')).toEqual({ joinMuted: false, selectedCameraId: 'desk' });

  const nameless = camera('', '');
  machine.devices = [nameless, nameless];
  const check = machine.start();
  check.activate();
  await vi.waitFor(() => expect(check.getSnapshot().cameras[1]).toMatchObject({ label: 'Camera 2' }));
  expect(check.getSnapshot().selectedCameraId).toBe('desk');

  machine.plug(builtIn, desk);
  await vi.waitFor(() => expect(check.getSnapshot().cameras[1]).toMatchObject({ label: 'Desk camera' }));
  expect(await check.startCameraPreview()).toBe(true);
  machine.plug(builtIn);
  await vi.waitFor(() =>
    expect(check.getSnapshot()).toMatchObject({ selectedCameraId: 'built-in', notice: 'removed' }),
  );
  expect(areLive(machine)).toEqual([false]);
  machine.plug(builtIn, desk);
  await vi.waitFor(() => expect(check.getSnapshot().selectedCameraId).toBe('desk'));

  check.deactivate();
  machine.plug();
  expect(check.getSnapshot().cameras).toHaveLength(2);
});

test('of two previews only the later one runs, and none that was left before it began', async () => {
  const machine = new Machine();
  const check = machine.start();
  const answers = await Promise.all([check.startCameraPreview(), check.startCameraPreview()]);
  expect([answers, areLive(machine)]).toEqual([
    [false, true],
    [false, true],
  ]);
  const asked = Promise.withResolvers<void>();
  machine.answer = asked.promise;
  const late = check.startCameraPreview();
  check.deactivate();
  asked.resolve();
  expect(await late).toBe(false);
  expect(areLive(machine)).toEqual([false, false, false]);
  expect(check.getSnapshot()).toMatchObject({ busy: false, cameraPreviewActive: false, error: null });
});

test.each([
  ['NotAllowedError', 'CAMERA_DENIED', 'denied'],
  ['NotReadableError', 'CAMERA_BUSY', 'prompt'],
  ['NotFoundError', 'CAMERA_MISSING', 'prompt'],
  ['TypeError', 'DEVICE_UNAVAILABLE', 'prompt'],
])('a camera that answers %s says why', async (refusal, code, cameraPermission) => {
  const machine = new Machine();
  machine.refusal = refusal;
  const check = machine.start();
  expect(await check.startCameraPreview()).toBe(false);
  expect(check.getSnapshot()).toMatchObject({ error: { code }, cameraPermission, busy: false });
});

test('a camera that is pulled out or forbidden while it shows somebody ends the picture and says so', async () => {
  const machine = new Machine();
  const check = machine.start();
  check.activate();
  await check.startCameraPreview();
  machine.devices = [];
  machine.opened[0]!.end();
  await vi.waitFor(() => expect(check.getSnapshot().cameras).toEqual([]));
  expect(check.getSnapshot()).toMatchObject({ notice: 'disconnected', error: { code: 'CAMERA_MISSING' } });

  machine.plug(builtIn);
  await vi.waitFor(() => expect(check.getSnapshot().error).toBeNull());
  await check.startCameraPreview();
  machine.permission = 'denied';
  machine.plug(builtIn);
  await vi.waitFor(() => expect(check.getSnapshot()).toMatchObject({ notice: 'revoked', cameraPreviewActive: false }));
});

test('what has happened to a camera is no news to whoever looks there another time', async () => {
  const machine = new Machine();
  const check = machine.start();
  check.activate();
  await check.startCameraPreview();
  machine.plug(desk);
  await vi.waitFor(() => expect(check.getSnapshot()).toMatchObject({ notice: 'removed' }));
  check.deactivate();
  check.activate();
  expect(check.getSnapshot()).toMatchObject({ notice: null, error: null });
});

test('a camera films nobody whose window is closed into the tray, and shows them again in the open window', async () => {
  const page = Object.assign(new EventTarget(), { hidden: false });
  vi.stubGlobal('document', page);
  const turn = (hidden: boolean) => {
    page.hidden = hidden;
    page.dispatchEvent(new Event('visibilitychange'));
  };
  const machine = new Machine();
  const check = machine.start();
  check.activate();
  await check.startCameraPreview();
  turn(true);
  expect(areLive(machine)).toEqual([false]);
  turn(false);
  await vi.waitFor(() => expect(areLive(machine)).toEqual([false, true]));

  check.stopCameraPreview();
  turn(true);
  // The door of a meeting opens by itself.
  expect(await check.startCameraPreview()).toBe(false);
  check.deactivate();
  turn(false);
  expect(areLive(machine)).toEqual([false, false]);
  vi.unstubAllGlobals();
});
