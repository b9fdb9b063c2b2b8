import { expect, test, vi } from 'vitest';
import { TestMediaTrack } from '../devices/testMediaTrack.ts';
import { lifecycleKey } from './lifecycleKey.ts';
import { createMicrophoneTrackGuard } from './microphoneTrackGuard.ts';

const openMicrophone = () => {
  const media = new TestMediaTrack('audio');
  return { media, track: { mediaStreamTrack: media as unknown as MediaStreamTrack } };
};
const codes = (guard: ReturnType<typeof createMicrophoneTrackGuard>) =>
  guard.getSnapshot().events.map(({ code }) => code);

test('one microphone is open at a time, and only a microphone', () => {
  const guard = createMicrophoneTrackGuard();
  const [first, second, screen] = [openMicrophone(), openMicrophone(), openMicrophone()];
  expect(guard.adoptTrack(first.track, 'microphone', 'unmute')).toBe('adopted');
  expect([guard.markProcessorAttached(first.track), guard.markProcessorAttached(first.track)]).toEqual([true, false]);
  expect(guard.adoptTrack(first.track, 'microphone')).toBe('duplicate');
  expect(guard.getSnapshot().processorAttached).toBe(true);
  expect(guard.adoptTrack(screen.track, 'screen_share_audio')).toBe('rejected');
  expect(guard.adoptTrack(second.track, 'microphone')).toBe('adopted');
  expect([first.media, second.media, screen.media].map(({ readyState }) => readyState)).toEqual([
    'ended',
    'live',
    'live',
  ]);
  expect(guard.getSnapshot()).toMatchObject({ active: true, processorAttached: false, lastEvent: 'track_replaced' });
  expect(codes(guard)).toEqual([
    'safe_mode_idle',
    'unmute',
    'duplicate_processor_prevented',
    'duplicate_attach_prevented',
    'source_isolated',
    'track_replaced',
  ]);
});

test('operations wait for each other, whether those before succeed or fail', async () => {
  const guard = createMicrophoneTrackGuard();
  const { promise, reject } = Promise.withResolvers<void>();
  const done: string[] = [];
  const first = guard.runExclusive('device_switch', () => promise);
  const second = guard.runExclusive('mute', async () => done.push('mute'));
  expect(guard.getSnapshot().pendingOperations).toBe(2);
  await Promise.resolve();
  expect(done).toEqual([]);
  reject(new Error('No such device'));
  await expect(first).rejects.toThrow('No such device');
  await second;
  expect(done).toEqual(['mute']);
  expect(guard.getSnapshot()).toMatchObject({ pendingOperations: 0, generation: 2 });
});

test('a device that never answers holds nobody up, and is let go when it answers after all', async () => {
  const guard = createMicrophoneTrackGuard({ limitMs: 5 });
  const late = openMicrophone();
  const { promise: device, resolve } = Promise.withResolvers<void>();
  const adopted = Promise.withResolvers<string>();
  const stuck = guard.runExclusive('initial_attach', async turn => {
    await device;
    adopted.resolve(guard.adoptTrack(late.track, 'microphone', 'initial_attach', turn));
  });
  await expect(stuck).rejects.toThrow();
  const { track } = openMicrophone();
  await guard.runExclusive('unmute', async turn => guard.adoptTrack(track, 'microphone', 'unmute', turn));
  resolve();
  expect(await adopted.promise).toBe('rejected');
  expect(late.media.readyState).toBe('ended');
  expect(guard.getSnapshot().active).toBe(true);
});

test('the end of an old room leaves the microphone of the next one alone', async () => {
  const guard = createMicrophoneTrackGuard();
  const [old, next] = [openMicrophone(), openMicrophone()];
  const dispose = vi.fn(async () => {
    throw new Error('Gone already');
  });
  guard.adoptTrack(next.track, 'microphone');
  expect(await guard.cleanup('room_cleanup', dispose, { expected: old.track })).toBe(false);
  expect([dispose.mock.calls.length, next.media.readyState]).toEqual([0, 'live']);
  expect(await guard.cleanup('room_cleanup', dispose, { expected: next.track })).toBe(true);
  expect([dispose.mock.calls.length, next.media.readyState]).toEqual([1, 'ended']);
  expect(guard.getSnapshot()).toMatchObject({ active: false, lastEvent: 'cleanup_complete' });
});

test('closing the page closes the microphone', () => {
  const guard = createMicrophoneTrackGuard();
  const page = new EventTarget();
  const { media, track } = openMicrophone();
  const dispose = vi.fn(async () => {});
  guard.bindShutdown(dispose, page);
  guard.adoptTrack(track, 'microphone');
  page.dispatchEvent(new Event('beforeunload'));
  expect([media.readyState, dispose.mock.calls.length]).toEqual(['ended', 1]);
  expect(guard.getSnapshot().lastEvent).toBe('app_shutdown');
});

test('diagnostics remember the last events and no device', () => {
  expect(lifecycleKey('track', 'abc')).toBe('track-1a47e90b');
  const guard = createMicrophoneTrackGuard();
  guard.notePermission('granted');
  guard.notePermission('denied');
  guard.notePermission('granted');
  guard.noteDeviceState('default', true);
  expect(codes(guard)).toEqual([
    'safe_mode_idle',
    'permission_denied',
    'permission_restored',
    'device_removed_fallback',
  ]);
  for (let count = 0; count < 64; count += 1) guard.noteFallback();
  expect(new Set(codes(guard))).toEqual(new Set(['fallback_standard']));
  expect(codes(guard)).toHaveLength(64);
});
