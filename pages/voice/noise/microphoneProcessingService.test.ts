import { expect, test, vi } from 'vitest';
import { createDeviceStorage } from '#core/storage/sampleStorage.ts';
import { TestMediaTrack } from '../devices/testMediaTrack.ts';
import { createMicrophoneProcessingService } from './microphoneProcessingService.ts';
import { createNoiseProcessorManager } from './noiseProcessorManager.ts';
import type { LoadNoiseProcessor, NoiseProcessor } from './noiseProcessorRuntime.ts';
import { type AudioProcessingCapabilities, nothingApplied } from './noiseShieldState.ts';
import { createNoiseShieldStore } from './noiseShieldStore.ts';

const key = 'zuvan.noise-shield.settings.v1';

function createShield(can: Partial<AudioProcessingCapabilities> = {}, storage = createDeviceStorage()) {
  const capabilities: AudioProcessingCapabilities = {
    mediaDevices: true,
    trackSettings: true,
    audioWorklet: true,
    webAssembly: true,
    constraints: { deviceId: true, echoCancellation: true, noiseSuppression: true, autoGainControl: true },
    enhancedProvider: false,
    voiceFocusProvider: false,
    ...can,
  };
  const reported = { ...nothingApplied };
  const probe = { detect: () => capabilities, inspectTrack: () => reported };
  const devices = {
    getSnapshot: () => ({ selectedInputId: 'headset', echoCancellation: true, autoGainControl: false }) as never,
    getAudioCaptureConstraints: () => ({ channelCount: { ideal: 1 } }),
  };
  const handle = {
    processor: {},
    setEnabled: vi.fn(async (_isOn: boolean) => {}),
    dispose: vi.fn(async () => {}),
  } satisfies NoiseProcessor;
  const provider = {
    packageName: 'a-filter',
    supportsMode: (mode: string) => mode === 'enhanced',
    createProcessor: async () => handle,
  };
  const load = vi.fn<LoadNoiseProcessor>(async () => ({ ok: true, provider }));
  const track = {
    mediaStreamTrack: new TestMediaTrack('audio') as unknown as MediaStreamTrack,
    setProcessor: vi.fn(async () => {}),
    stopProcessor: vi.fn(async () => {}),
  };
  const processors = createNoiseProcessorManager(load);
  const store = createNoiseShieldStore({ storage, probe, devices });
  const service = createMicrophoneProcessingService({ store, processors, probe, devices });
  return { service, storage, reported, load, handle, track };
}

const onlySome = { deviceId: true, echoCancellation: true, noiseSuppression: false, autoGainControl: true };

test.each([
  ['off', {}, { noiseSuppression: false, autoGainControl: false }, 'off', null],
  ['standard', {}, { noiseSuppression: true, autoGainControl: false }, 'standard', null],
  ['voice_focus', {}, { noiseSuppression: true }, 'standard', /^Voice Focus is not available from this build/],
  ['enhanced', { enhancedProvider: true }, { noiseSuppression: false, autoGainControl: false }, 'enhanced', null],
  ['standard', { constraints: onlySome }, { echoCancellation: true }, 'off', /Basic microphone audio remains/],
] as const)('asked for %s, the microphone is opened for what the machine can do', (mode, can, wanted, applied, why) => {
  const { service } = createShield(can);
  service.requestMode(mode);
  const { constraints, appliedMode, fallbackReason } = service.createMicrophoneCapturePlan({ channelCount: 1 });
  expect(constraints).toMatchObject({ channelCount: 1, deviceId: { ideal: 'headset' }, ...wanted });
  expect('noiseSuppression' in constraints).toBe('noiseSuppression' in wanted);
  expect(appliedMode).toBe(applied);
  if (why) expect(fallbackReason).toMatch(why);
  else expect(fallbackReason).toBeNull();
});

test.each([
  ['standard', true, 'applied', 'standard', null],
  ['standard', null, 'fallback', 'off', 'STANDARD_PARTIAL'],
  ['standard', false, 'fallback', 'off', 'STANDARD_PARTIAL'],
  ['off', false, 'off', 'off', null],
  ['off', true, 'off', 'off', 'STANDARD_PARTIAL'],
  ['enhanced', true, 'fallback', 'standard', 'STANDARD_PARTIAL'],
] as const)(
  'asked for %s, a microphone that reports %s counts as %s',
  (mode, reports, status, appliedMode, errorCode) => {
    const { service, reported } = createShield();
    service.activateMeeting('room', mode);
    service.createMicrophoneCapturePlan({});
    reported.noiseSuppression = reports as never;
    expect(service.verifyAppliedTrack(undefined)).toMatchObject({ status, appliedMode, errorCode });
    expect(service.deactivateSession()).toMatchObject({ scope: null, status: 'off', requestedMode: mode });
    expect(service.verifyAppliedTrack(undefined).status).toBe('failed');
  },
);

test('settings are remembered on a device that may remember them', () => {
  const { service, storage } = createShield();
  service.requestMode('off');
  expect(createShield({}, storage).service.getSnapshot().requestedMode).toBe('off');
  service.updateSettings({ rememberForDevice: false });
  expect(storage.read(key)).toBeNull();
  storage.writeJson(key, { noiseCancellationMode: 'louder', autoGainControl: 1 });
  expect(createShield({}, storage).service.getSnapshot().settings).toEqual({
    noiseCancellationMode: 'standard',
    echoCancellation: true,
    autoGainControl: false,
    preferredInputDeviceId: 'headset',
    rememberForDevice: true,
  });
});

test('a filter is attached once, and released before the next', async () => {
  const { service, load, handle, track } = createShield({ enhancedProvider: true });
  service.requestMode('enhanced');
  expect(await service.applyEnhancedToTrack(track)).toMatchObject({ status: 'active', appliedMode: 'enhanced' });
  await service.applyEnhancedToTrack(track);
  expect([load.mock.calls.length, handle.dispose.mock.calls.length]).toEqual([1, 0]);
  expect(await service.detachProcessor('Muted')).toMatchObject({ processorStatus: 'disposed' });
  expect([track.stopProcessor.mock.calls.length, handle.dispose.mock.calls.length]).toEqual([1, 1]);
});

test('whoever mutes while the filter loads gets no filter', async () => {
  const { service, load, handle, track } = createShield({ enhancedProvider: true });
  const { promise, resolve } = Promise.withResolvers<Awaited<ReturnType<LoadNoiseProcessor>>>();
  load.mockReturnValueOnce(promise);
  service.requestMode('enhanced');
  const applied = service.applyEnhancedToTrack(track);
  await service.detachProcessor('Muted');
  resolve({ ok: false, code: 'TOO_LATE', reason: 'Too late' });
  expect((await applied).processorStatus).toBe('disposed');
  expect([track.setProcessor.mock.calls.length, handle.setEnabled.mock.calls.length]).toEqual([0, 0]);
});

test.each([
  ['voice-focus', () => {}, 'PROCESSOR_UNSUPPORTED'],
  ['enhanced', ({ load }: Shield) => load.mockRejectedValue(new Error('No such file')), 'PROCESSOR_LOAD_FAILED'],
  ['enhanced', ({ handle }: Shield) => handle.setEnabled.mockRejectedValue(new Error()), 'PROCESSOR_ATTACH_FAILED'],
] as const)('a filter for %s that fails leaves the microphone as it was', async (mode, spoil, errorCode) => {
  const shield = createShield();
  spoil(shield);
  shield.service.requestMode(mode);
  const after = await shield.service.applyEnhancedToTrack(shield.track);
  expect(after).toMatchObject({ status: 'fallback-standard', appliedMode: 'standard', errorCode });
});

type Shield = ReturnType<typeof createShield>;
