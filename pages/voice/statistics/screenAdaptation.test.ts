/*
 * Feeds series of timed samples through the decision and compares what was decided, and when. The
 * helper `watch` carries the state from one sample to the next, as a caller would, while `every`
 * lays out samples at an even pace. Times are plain numbers passed in, so 45 seconds of calm take
 * no waiting. The cases share frozen starting states, which works because a decision returns a new
 * state and leaves the old one alone.
 */
import { expect, test } from 'vitest';
import type { MediaStatsSample } from './mediaStatsSample.ts';
import { createScreenAdaptationState, decideScreenAdaptation } from './screenAdaptation.ts';

const size = (width: number, height: number) => ({ width, height });
/**
 * Cases are laid over this, so they name only what differs. It passes the test for growing: 5 ms
 * is under 70% of the 33.3 ms that a picture has at 30 fps, and 20 ms is under 250.
 */
const good: Partial<MediaStatsSample> = {
  status: 'measured',
  qualityLimitationReasons: ['none'],
  encodeMsPerFrame: 5,
  packetLossPct: 0,
  rttMs: 20,
  availableOutgoingBitrateKbps: 50_000,
};
const options = { includeAudio: false, frameRate: 30, content: 'text' } as const;

/** One sample every so many milliseconds. Answers what was decided, and when. */
function watch(
  before: ReturnType<typeof createScreenAdaptationState>,
  samples: readonly { screen?: Partial<MediaStatsSample>; microphone?: Partial<MediaStatsSample>; atMs: number }[],
  maxFrameRate = 30,
) {
  let state = before!;
  return samples.flatMap(({ screen, microphone, atMs }) => {
    const decision = decideScreenAdaptation(state, {
      screen: { ...good, ...screen } as MediaStatsSample,
      microphone: microphone && ({ status: 'measured', ...microphone } as MediaStatsSample),
      options,
      maxFrameRate,
      nowMs: atMs,
    });
    // Only the state is carried on. `current` is not moved to the target, which is why a second
    // step in these cases names the same size again.
    state = decision.state;
    return decision.target ? [[atMs, decision.target, decision.reason]] : [];
  });
}
/**
 * `every(2000, 6, slow)` gives samples at 0, 2000 and so on up to 10,000.
 */
const every = <Sample extends object>(stepMs: number, count: number, sample: Sample, fromMs = 0) =>
  Array.from({ length: count }, (_, index) => ({ ...sample, atMs: fromMs + index * stepMs }));

// The lower of choice and source wins: 4k of a 1600 by 900 source begins at 1080p, performance of
// a 1920 by 1080 source at 720p.
test.each([
  ['4k', size(1600, 900), '1080p'],
  ['1080p', size(3000, 1600), '1080p'],
  ['4k', size(5000, 3000), '4k'],
  ['auto', size(900, 1600), '1080p'],
  ['performance', size(1920, 1080), '720p'],
] as const)('%s of a source of %o begins at %s', (target, source, current) => {
  expect(createScreenAdaptationState(target, source)).toMatchObject({ current, ceiling: current });
});

const shared = createScreenAdaptationState('1080p', size(1920, 1080));
const lowest = { ...shared!, current: '480p' } as const;
const lowered = { ...shared!, current: '720p' } as const;
const slow = { screen: { rttMs: 400 } };

// The times sit right at the limits. After a step at 8000 new trouble has lasted long enough by
// 17,000, but the rest of 15 seconds ends only at 23,000. The second run after 13,001 lasts just 7
// seconds.
test.each([
  ['trouble that lasts makes the picture smaller', shared, every(2000, 6, slow), [[8000, '720p', 'network']]],
  [
    'short trouble changes nothing',
    shared,
    [...every(1000, 8, slow), { atMs: 8500 }, ...every(1000, 5, slow, 9000)],
    [],
  ],
  ['a gap begins the count anew', shared, [...every(1000, 8, slow), ...every(1000, 8, slow, 13_001)], []],
  [
    'two steps have time between them',
    shared,
    every(1000, 24, slow),
    [
      [8000, '720p', 'network'],
      [23_000, '720p', 'network'],
    ],
  ],
  ['nothing is smaller than the smallest', lowest, every(1000, 20, slow), []],
  [
    'the voice comes first',
    shared,
    every(2000, 5, { ...slow, microphone: { packetLossPct: 3 } }),
    [[8000, '720p', 'audio-protection']],
  ],
  ['a busy processor counts', shared, every(2000, 5, { screen: { encodeMsPerFrame: 31 } }), [[8000, '720p', 'cpu']]],
  ['a calm network lets the picture grow slowly', lowered, every(1000, 46, {}), [[45_000, '1080p', null]]],
  [
    'a picture that nobody watches stays as large as it is',
    shared,
    every(1000, 20, { screen: { fps: 0, availableOutgoingBitrateKbps: 300 } }),
    [],
  ],
  ['but never beyond what was chosen', shared, every(1000, 60, {}), []],
  ['nor without a measurement', lowered, every(1000, 60, { screen: { qualityLimitationReasons: [] } }), []],
  [
    'one bad second begins the wait anew',
    lowered,
    [...every(1000, 40, {}), { screen: { packetLossPct: 2 }, atMs: 40_000 }, ...every(1000, 44, {}, 41_000)],
    [],
  ],
] as const)('%s', (_what, state, samples, expected) => {
  expect(watch(state, samples)).toEqual(expected);
});

test('an encoder has less time for each of more pictures', () => {
  // At 60 fps a picture has 16.7 ms, and 90% of that is 15, so 15.1 is trouble and 14.9 isn't.
  const busy = (encodeMsPerFrame: number) => watch(shared, every(2000, 5, { screen: { encodeMsPerFrame } }), 60);
  expect([busy(15.1).length, busy(14.9).length]).toEqual([1, 0]);
});
