/*
 * Builds small reports by hand and checks the figures that the sampler makes of them. Most
 * counters start at one unit and stand at two a second later, so the expected rates can be
 * reckoned from a single unit. `sampleAll` sends the reports through one fresh sampler and answers
 * with the last sample only.
 */
import { expect, test } from 'vitest';
import type { StatsRequest } from './measureStats.ts';
import { createStatsSampler } from './statsSampler.ts';

/**
 * The id is required because it becomes the key in the report's map.
 */
type Row = Record<string, unknown> & { id: string };

const opus = { id: 'opus', type: 'codec', mimeType: 'audio/opus', clockRate: 48_000, channels: 2 };
const vp8 = { id: 'vp8', type: 'codec', mimeType: 'video/VP8', clockRate: 90_000 };
const rtx = { id: 'rtx', type: 'codec', mimeType: 'video/rtx' };
const voice = { id: 'out', type: 'outbound-rtp', kind: 'audio', codecId: 'opus' };
const picture = { id: 'big', type: 'outbound-rtp', kind: 'video', codecId: 'vp8', frameWidth: 1280, frameHeight: 720 };

/**
 * All reports go in under the same key; otherwise each would be the first of its track and no rate
 * could come out.
 */
function sampleAll(source: StatsRequest['source'], direction: StatsRequest['direction'], ...reports: Row[][]) {
  const sampler = createStatsSampler();
  const samples = reports.map(rows =>
    sampler.sample('one', { source, direction, report: new Map(rows.map(row => [row.id, row])) }),
  );
  return samples.at(-1)!;
}
/**
 * What is given in `more` wins over the row.
 */
const at = (timestamp: number, row: Row, more: object = {}): Row => ({ ...row, timestamp, ...more });

// 125,000 bytes in one second are 1,000,000 bits, so 1000 kbps. 5 packets lost beside 95 received
// are 5%.
test('a rate is the difference of two reports', () => {
  // It names no remote candidate, so that type is expected to be null.
  const pair = {
    id: 'pair',
    type: 'candidate-pair',
    selected: true,
    currentRoundTripTime: 0.05,
    localCandidateId: 'me',
  };
  const me = { id: 'me', type: 'local-candidate', protocol: 'udp', candidateType: 'host' };
  const answer = (timestamp: number, packetsLost: number, packetsReceived: number) =>
    at(
      timestamp,
      { id: 'remote', type: 'remote-inbound-rtp', localId: 'out' },
      { packetsLost, packetsReceived, jitter: 0.01 },
    );
  // A single report can't give rates, but values that hold for a moment are there at once: 64,000
  // bit/s become 64 kbps, and 0.05 s become 50 ms.
  const first = [opus, me, pair, at(1000, voice, { bytesSent: 0, targetBitrate: 64_000 }), answer(1000, 0, 0)];
  expect(sampleAll('microphone', 'outbound', first)).toMatchObject({
    status: 'warming-up',
    bitrateKbps: null,
    packetLossPct: null,
    targetBitrateKbps: 64,
    rttMs: 50,
    jitterMs: 10,
  });
  const second = [opus, me, pair, at(2000, voice, { bytesSent: 125_000 }), answer(2000, 5, 95)];
  expect(sampleAll('microphone', 'outbound', first, second)).toMatchObject({
    status: 'measured',
    intervalMs: 1000,
    bitrateKbps: 1000,
    packetLossPct: 5,
    codecs: [{ mimeType: 'audio/opus', clockRate: 48_000, channels: 2 }],
    transport: { protocol: 'udp', localCandidateType: 'host', remoteCandidateType: null },
  });
});

// Against the first report at 1000 with 5 bytes, these have an interval of 10,001 ms, an interval
// of zero, a counter that fell to 1, and another codec under the same id.
test.each([
  ['after a long pause', 11_001, { bytesSent: 10 }, [opus]],
  ['for the same report twice', 1000, { bytesSent: 5 }, [opus]],
  ['of an encoder that began anew', 2000, { bytesSent: 1 }, [opus]],
  ['of another codec', 2000, { bytesSent: 10 }, [{ ...opus, mimeType: 'audio/g722' }]],
])('nothing is compared %s', (_when, time, counters, codecs) => {
  const last = sampleAll(
    'microphone',
    'outbound',
    [opus, at(1000, voice, { bytesSent: 5 })],
    [...codecs, at(time, voice, counters)],
  );
  expect(last).toMatchObject({ status: 'reset', bitrateKbps: null });
});

test('a picture is described by the largest of its sizes that is sent', () => {
  const small = { ...picture, id: 'small', frameWidth: 640, frameHeight: 360 };
  // The largest picture of all, but inactive, so neither its size nor its layer may count.
  const paused = { ...picture, id: 'paused', frameWidth: 3840, frameHeight: 2160 };
  const repair = { id: 'repair', type: 'outbound-rtp', kind: 'video', codecId: 'rtx' };
  // The voice is in the same report with large counters, to show that it stays out of the screen's
  // figures.
  const report = (timestamp: number, count: number) => [
    vp8,
    rtx,
    opus,
    at(timestamp, voice, { bytesSent: count * 9_999 }),
    at(timestamp, picture, {
      active: true,
      bytesSent: count * 1000,
      framesEncoded: count * 30,
      totalEncodeTime: count * 0.3,
    }),
    at(timestamp, small, { bytesSent: count * 500, framesEncoded: count * 15 }),
    at(timestamp, paused, { active: false, bytesSent: 0 }),
    at(timestamp, repair, { bytesSent: count * 125 }),
  ];
  // 1000, 500 and 125 bytes make 1625 in a second, which is 13 kbps, and the 125 of the repair
  // stream alone are 1 kbps. 0.3 s for 30 pictures is 10 ms each, compared loosely because of
  // rounding in fractions. The small picture doesn't say whether it is active and still counts as
  // a layer.
  expect(sampleAll('screen-video', 'outbound', report(1000, 1), report(2000, 2))).toMatchObject({
    width: 1280,
    height: 720,
    fps: 30,
    activeLayers: 2,
    retransmissionBitrateKbps: 1,
    bitrateKbps: 13,
    encodeMsPerFrame: expect.closeTo(10) as number,
  });
});

test('what others send is measured by what arrives', () => {
  const heard = { ...voice, type: 'inbound-rtp' };
  const report = (timestamp: number, count: number) => [
    opus,
    at(timestamp, heard, {
      bytesReceived: count * 1000,
      packetsReceived: count * 90,
      packetsLost: count * 10,
      jitter: 0.02,
      concealedSamples: count * 480,
      totalSamplesReceived: count * 48_000,
    }),
  ];
  // 10 lost of 100 packets are 10%, 480 concealed of 48,000 samples are 1%, and 1000 bytes in a
  // second are 8 kbps.
  expect(sampleAll('microphone', 'inbound', report(1000, 1), report(2000, 2))).toMatchObject({
    packetLossPct: 10,
    jitterMs: 20,
    concealmentPct: 1,
    bitrateKbps: 8,
    targetBitrateKbps: null,
  });
});

test('a track without a report is unavailable, and too many tracks push out the oldest', () => {
  // With room for one track, `b` pushes out `a`. When `a` comes back it is a new track and gets 3,
  // as ordinals aren't handed out twice.
  const sampler = createStatsSampler(1);
  const nothing = { source: 'microphone', direction: 'outbound', report: undefined } as const;
  expect(sampler.sample('a', nothing)).toMatchObject({ status: 'unavailable', connectionOrdinal: 1 });
  expect(sampler.sample('b', nothing).connectionOrdinal).toBe(2);
  expect(sampler.sample('a', nothing).connectionOrdinal).toBe(3);
});
