import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { LiveShareSession, LiveShareStatus } from '../shares/liveShare.ts';
import { createLiveScreenShareRegistry, liveHeartbeatIntervalMs } from './liveScreenShareRegistry.ts';
import { fitPreview } from './parts/previewCapture.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const input = { communityId: 'c', channelId: 'stage', livekitRoomName: 'room-name', participantCount: 2 };
const track = {} as MediaStreamTrack;
const getTrack = () => track;

/** A backend that remembers what it was asked, and answers a new stream for each beginning. */
function begin() {
  const calls: string[] = [];
  const backend = {
    status: 'live' as LiveShareStatus,
    isBusy: false,
    isAway: false,
    begun: 0,
    told: null as string | null,
  };
  const answer = (id: string) => ({
    ok: true as const,
    data: { id, participantCount: 1, status: backend.status } as LiveShareSession,
  });
  let arrive: (() => void) | undefined;
  let hearEnd: (() => void) | undefined;
  const registry = createLiveScreenShareRegistry({
    shares: {
      async upsertLiveShare(): Promise<ServiceResult<LiveShareSession>> {
        backend.begun += 1;
        const id = `s${backend.begun}`;
        calls.push(`begin ${id}`);
        if (arrive === undefined && calls.length === 1) await new Promise<void>(done => (arrive = done));
        return answer(id);
      },
      async heartbeatLiveShare(id, { participantCount } = {}) {
        calls.push(`beat ${id} ${participantCount}`);
        return backend.isAway ? failure('NETWORK') : answer(id);
      },
      async endLiveShare(id) {
        calls.push(`end ${id}`);
        return answer(id);
      },
      subscribeToLiveShareSession(_, { onEnd }) {
        hearEnd = onEnd;
        return () => {};
      },
      async requiresEconomyQuality() {
        calls.push('budget');
        return backend.isBusy;
      },
    },
    capture(id) {
      calls.push(`capture ${id}`);
      return () => calls.push(`stop ${id}`);
    },
    onChange(id) {
      backend.told = id;
    },
  });
  const take = () => calls.splice(0);
  return { registry, backend, take, arrive: () => arrive!(), hearEnd: () => hearEnd!() };
}

async function beginStream(onLost?: () => void) {
  const world = begin();
  const registered = world.registry.registerLiveShare(input, getTrack, undefined, onLost);
  await vi.advanceTimersByTimeAsync(0);
  world.arrive();
  expect(await registered).toBe('s1');
  expect(world.take()).toEqual(['begin s1', 'capture s1']);
  return world;
}

test('a stream gives a sign of life every 20 seconds, and at once when people come or go', async () => {
  const { registry, take } = await beginStream();
  await vi.advanceTimersByTimeAsync(liveHeartbeatIntervalMs);
  registry.updateLiveShareParticipantCount('s1', 3.7);
  registry.updateLiveShareParticipantCount('other', 9);
  expect(take()).toEqual(['beat s1 2', 'beat s1 3']);
  await registry.endLiveShareRegistration();
  await vi.advanceTimersByTimeAsync(liveHeartbeatIntervalMs);
  expect(take()).toEqual(['stop s1', 'end s1']);
});

test('what ends before the backend has answered is ended as soon as it has, and the next stream is another one', async () => {
  const { registry, take, arrive } = begin();
  const first = registry.registerLiveShare(input, getTrack);
  await vi.advanceTimersByTimeAsync(0);
  void registry.endLiveShareRegistration();
  const second = registry.registerLiveShare(input, getTrack);
  arrive();
  expect(await Promise.all([first, second])).toEqual([null, 's2']);
  expect(take()).toEqual(['begin s1', 'end s1', 'begin s2', 'capture s2']);
  expect(registry.getRegisteredLiveShareId()).toBe('s2');
});

test.each([
  ['terminated', 0, 'terminated'],
  ['ended', 0, 'ended'],
  ['ended', 5, 'silent'],
] as const)('a stream that is %s after %i lost signs of life is let go as %s', async (status, lost, loss) => {
  const onLost = vi.fn();
  const { registry, backend, take, hearEnd } = await beginStream(onLost);
  expect(backend.told).toBe('s1');
  backend.isAway = true;
  await vi.advanceTimersByTimeAsync(lost * liveHeartbeatIntervalMs);
  take();
  Object.assign(backend, { isAway: false, status });
  hearEnd();
  await vi.advanceTimersByTimeAsync(0);
  expect(take()).toEqual(['beat s1 2', 'stop s1']);
  expect([registry.getRegisteredLiveShareId(), backend.told]).toEqual([null, null]);
  expect(onLost).toHaveBeenCalledExactlyOnceWith(loss);
});

test('the picture becomes smaller once when the backend asks for it, and the question rests', async () => {
  const { registry, backend, take } = begin();
  const shrink = vi.fn(async () => true).mockResolvedValueOnce(false);
  registry.resumeLiveShare('own', -2, getTrack, shrink);
  await vi.advanceTimersByTimeAsync(liveHeartbeatIntervalMs);
  backend.isBusy = true;
  await vi.advanceTimersByTimeAsync(4 * liveHeartbeatIntervalMs);
  expect(shrink.mock.calls).toEqual([[track], [track]]);
  expect(take().filter(call => call === 'budget')).toHaveLength(3);
});

test.each([
  [1920, 1080, [320, 180]],
  [1080, 1920, [101, 180]],
  [200, 100, [200, 100]],
  [10_000, 2, [320, 1]],
])('a picture of %i × %i becomes %j', (width, height, size) => expect(fitPreview(width, height)).toEqual(size));
