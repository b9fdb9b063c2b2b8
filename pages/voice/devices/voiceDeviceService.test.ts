import { expect, test, vi } from 'vitest';
import { createDeviceStorage } from '#core/storage/sampleStorage.ts';
import { deviceSentences } from './deviceSentences.ts';
import { TestMediaTrack } from './testMediaTrack.ts';
import { createVoiceDeviceService } from './voiceDeviceService.ts';

const device = (kind: string, id: string, label: string, groupId = id) => ({ kind, deviceId: id, label, groupId });
const builtIn = device('audioinput', 'built-in', 'Built-in microphone');
const headset = device('audioinput', 'headset', 'Headset');
const headsetSpeaker = device('audiooutput', 'headset-out', 'Headset', 'headset');
const systemInput = (hardware: typeof builtIn) => ({ ...hardware, deviceId: 'default' });

/** A machine whose devices come and go. */
class Machine extends EventTarget {
  devices = [systemInput(builtIn), builtIn];
  opened: TestMediaTrack[] = [];
  isHeld: Promise<void> | undefined;
  refusal: string | undefined;
  permission = 'granted';
  storage = createDeviceStorage();
  level = (_level: number) => {};

  readonly enumerateDevices = async () => this.devices;
  readonly getSupportedConstraints = () => ({});
  readonly getUserMedia = async () => {
    await this.isHeld;
    if (this.refusal) throw new DOMException('Refused', this.refusal);
    const track = new TestMediaTrack('audio');
    this.opened.push(track);
    return { getTracks: () => [track], getAudioTracks: () => [track] };
  };

  plug(...devices: (typeof builtIn)[]) {
    this.devices = devices;
    this.dispatchEvent(new Event('devicechange'));
  }

  start() {
    return createVoiceDeviceService({
      media: this as unknown as MediaDevices,
      permissions: { query: async () => Object.assign(new EventTarget(), { state: this.permission }) as never },
      storage: this.storage,
      canRouteSound: () => true,
      followLevel: (_stream, tell) => {
        this.level = tell;
        return () => {};
      },
      playTestTone: async () => {},
    });
  }
}

test('a headset that is unplugged hands over to another microphone, and takes over again when it returns', async () => {
  const machine = new Machine();
  machine.devices = [systemInput(builtIn), builtIn, headset, headsetSpeaker];
  const service = machine.start();
  const heard = vi.fn();
  service.subscribePreferences(state => heard(state.selectedInputId, state.setupStatus, state.notice), {
    monitor: true,
  });
  await service.refresh();
  expect(await service.selectInput('headset')).toBe(true);
  expect(service.getAudioCaptureConstraints()).toMatchObject({ deviceId: { ideal: 'headset' } });

  machine.plug(systemInput(builtIn), builtIn, headsetSpeaker);
  await vi.waitFor(() => expect(heard).toHaveBeenLastCalledWith('default', 'ready', deviceSentences.inputRemoved));
  machine.plug(systemInput(builtIn), builtIn, headset, headsetSpeaker);
  await vi.waitFor(() => expect(heard).toHaveBeenLastCalledWith('headset', 'ready', null));
  machine.plug();
  await vi.waitFor(() => expect(service.getSnapshot().setupStatus).toBe('unavailable'));
  expect(service.getSnapshot().error).toBe(deviceSentences.inputUnavailable);
  machine.plug(builtIn);
  await vi.waitFor(() => expect(heard).toHaveBeenLastCalledWith('default', 'ready', null));
  expect(service.getSnapshot().error).toBeNull();
});

test('the microphone behind the choice of the system is missed too', async () => {
  const machine = new Machine();
  machine.devices = [systemInput(headset), headset, builtIn];
  const service = machine.start();
  service.subscribe(() => {});
  await service.refresh();
  machine.plug(systemInput(builtIn), builtIn);
  await vi.waitFor(() => expect(service.getSnapshot().notice).toBe(deviceSentences.inputRemoved));
});

test('looking for devices asks nobody, and a choice is known by its name once its id has changed', async () => {
  const machine = new Machine();
  machine.devices = [headset, builtIn];
  const before = machine.start();
  await before.refresh();
  await before.selectInput('headset');
  before.updateProcessingOptions({ inputSensitivity: 3 });

  const nameless = { ...builtIn, deviceId: '', label: '' };
  machine.devices = [nameless, nameless];
  machine.permission = 'prompt';
  const service = machine.start();
  expect(await service.refresh()).toMatchObject({ selectedInputId: 'headset', notice: null, inputSensitivity: 1 });
  expect(service.getSnapshot().inputDevices[1]).toMatchObject({ label: 'Microphone 2', labelIsFallback: true });
  expect(machine.opened).toEqual([]);

  machine.devices = [builtIn, { ...headset, deviceId: 'headset-now' }];
  machine.permission = 'granted';
  expect(await service.refresh(true)).toMatchObject({ selectedInputId: 'headset-now', isLoading: false });
  expect(machine.opened.map(track => track.readyState)).toEqual(['ended']);
});

test.each([
  ['NotAllowedError', deviceSentences.devicePermissionDenied, 'permission'],
  ['NotReadableError', deviceSentences.inputBusy, 'busy'],
  ['NotFoundError', deviceSentences.inputUnavailable, 'unavailable'],
])('a microphone that answers %s says why', async (refusal, error, errorKind) => {
  const machine = new Machine();
  machine.refusal = refusal;
  const service = machine.start();
  await service.startMicrophoneTest();
  expect(service.getSnapshot()).toMatchObject({ error, errorKind, microphoneTestActive: false });
});

test('a test passes once somebody is heard for a moment, and leaves no microphone open', async () => {
  const clock = vi.spyOn(performance, 'now');
  const machine = new Machine();
  const service = machine.start();
  await service.startMicrophoneTest();
  for (const [at, level, isPassed] of [
    [0, 0.5, false],
    [150, 0.01, false],
    [200, 0.5, false],
    [390, 0.5, false],
    [400, 0.5, true],
    [450, 0, true],
  ] as const) {
    clock.mockReturnValue(at);
    machine.level(level);
    expect(service.getSnapshot()).toMatchObject({ microphoneLevel: level, microphoneTestPassed: isPassed });
  }
  clock.mockRestore();

  const { promise, resolve } = Promise.withResolvers<void>();
  machine.isHeld = promise;
  const late = service.startMicrophoneTest();
  service.stopTests();
  resolve();
  await late;
  expect(machine.opened.map(track => track.readyState)).toEqual(['ended', 'ended']);
  expect(service.getSnapshot()).toMatchObject({ microphoneTestActive: false, microphoneLevel: 0 });

  vi.stubGlobal('document', Object.assign(new EventTarget(), { hidden: true }));
  await service.startMicrophoneTest();
  document.dispatchEvent(new Event('visibilitychange'));
  expect(machine.opened.at(-1)!.readyState).toBe('ended');
  vi.unstubAllGlobals();
});
