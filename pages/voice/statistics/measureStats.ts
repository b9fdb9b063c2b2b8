import type { CapturedTrack, MediaStatsSample, StatsDirection, StatsSource } from './mediaStatsSample.ts';
import {
  distinct,
  finite,
  flag,
  isRepair,
  keyOf,
  nonNegative,
  oneOf,
  positive,
  ratio,
  readCodecName,
  readImplementation,
  readRows,
  type StatsRow,
  sum,
  toMs,
} from './statsRows.ts';

export interface StatsRequest {
  readonly source: StatsSource;
  readonly direction: StatsDirection;
  readonly report: ReadonlyMap<string, unknown> | undefined;
  /** What a local track says of itself. */
  readonly settings?: MediaTrackSettings | undefined;
}

/** What the next report is compared with. */
export interface Baseline {
  readonly timestamp: number;
  /** Which streams there were, and how they were encoded. */
  readonly signature: string;
  readonly rows: ReadonlyMap<string, StatsRow>;
}

/** Two reports further apart say too little about this second. */
const longestIntervalMs = 10_000;

/** Counters that only an encoder or a stream that has started anew can turn back. */
const growing = [
  'bytesSent',
  'bytesReceived',
  'packetsSent',
  'packetsReceived',
  'framesEncoded',
  'framesDecoded',
  'framesSent',
  'totalEncodeTime',
  'totalDecodeTime',
];

const candidates = ['host', 'srflx', 'prflx', 'relay'] as const;

/** Compares one report with the one before. It takes whatever browsers report, and fails at nothing. */
export function measureStats(
  { source, direction, report, settings }: StatsRequest,
  baseline: Baseline | undefined,
): { sample: Omit<MediaStatsSample, 'connectionOrdinal'>; baseline: Baseline | undefined } {
  const isSent = direction === 'outbound';
  const kind = source === 'screen-video' ? 'video' : 'audio';
  const rows = readRows(report);
  const byId = new Map(rows.map(row => [row.id, row]));
  const codecOf = (row: StatsRow) => byId.get(row.codecId);
  const isOfKind = ({ kind: own, mediaType }: StatsRow) =>
    [own, mediaType].includes(kind) || (own === undefined && mediaType === undefined);
  const streams = rows.filter(row => row.type === `${direction}-rtp` && isOfKind(row));
  const primary = streams.filter(row => !isRepair(readCodecName(codecOf(row))));
  const signature = primary
    .map(row => {
      const codec = codecOf(row);
      return `${keyOf(row)}:${JSON.stringify([readCodecName(codec), codec?.clockRate, codec?.channels])}`;
    })
    .sort()
    .join('|');

  const times = primary.map(row => nonNegative(row.timestamp)).filter(time => time !== null);
  const timestamp = times.length ? Math.max(...times) : null;
  const interval = timestamp === null || !baseline ? null : timestamp - baseline.timestamp;
  const before = (row: StatsRow) => baseline?.rows.get(keyOf(row));
  const hasTurnedBack = streams.some(row =>
    growing.some(name => (finite(before(row)?.[name]) ?? 0) > (finite(row[name]) ?? Number.POSITIVE_INFINITY)),
  );
  const isComparable =
    signature === baseline?.signature && interval !== null && interval > 0 && interval <= longestIntervalMs;

  const status = judge();
  function judge(): MediaStatsSample['status'] {
    if (timestamp === null) return 'unavailable';
    if (!baseline) return 'warming-up';
    return isComparable && !hasTurnedBack ? 'measured' : 'reset';
  }

  const delta = (row: StatsRow | undefined, name: string): number | null => {
    const last = row && before(row);
    if (status !== 'measured' || !last || elapsed(row, last) === null) return null;
    const [now, then] = [finite(row[name]), finite(last[name])];
    return now === null || then === null || now < then ? null : now - then;
  };
  const rate = (row: StatsRow | undefined, name: string, scale: number): number | null =>
    ratio(delta(row, name), row ? elapsed(row, before(row)) : null, scale);

  const bytes = isSent ? 'bytesSent' : 'bytesReceived';
  const active = primary.filter(row => row.active !== false && (row.active === true || (delta(row, bytes) ?? 0) > 0));
  const area = (row: StatsRow) => (positive(row.frameWidth) ?? 0) * (positive(row.frameHeight) ?? 0);
  const principal = [...(active.length ? active : primary)].sort((a, b) => area(b) - area(a))[0];
  const remoteOf = (row: StatsRow | undefined) =>
    row && rows.find(({ type, localId }) => type === 'remote-inbound-rtp' && localId === row.id);
  const remote = isSent ? remoteOf(principal) : undefined;
  const pair = findPair(rows, byId);
  const local = byId.get(pair?.localCandidateId);

  function measureLoss(): number | null {
    const receivers = isSent ? primary.map(remoteOf) : primary;
    const lost = sum(receivers.map(row => delta(row, 'packetsLost')));
    const received = sum(receivers.map(row => delta(row, 'packetsReceived')));
    const counted = ratio(lost, lost === null || received === null ? null : lost + received, 100);
    const fraction = finite(remote?.fractionLost);
    const isNews = remote && elapsed(remote, before(remote)) !== null;
    const isTold = primary.length === 1 && status === 'measured' && isNews && fraction !== null;
    const loss = counted ?? (isTold && fraction >= 0 && fraction <= 1 ? fraction * 100 : null);
    return loss === null ? null : Math.min(100, Math.max(0, loss));
  }

  function measureRepairs(): number | null {
    if (!isSent) return null;
    const isCounted = primary.some(row => finite(row.retransmittedBytesSent) !== null);
    return isCounted
      ? sum(primary.map(row => rate(row, 'retransmittedBytesSent', 8)))
      : sum(streams.filter(row => !primary.includes(row)).map(row => rate(row, 'bytesSent', 8)));
  }

  const frames = isSent ? 'framesEncoded' : 'framesDecoded';
  const dropped = delta(principal, 'framesDropped');
  const decoded = delta(principal, 'framesDecoded');
  const arrived = delta(principal, 'framesReceived') ?? sum([decoded, dropped]);
  const isMeasured = status === 'measured';
  const targets = isSent ? sum(primary.map(row => nonNegative(row.targetBitrate))) : null;

  const sample = {
    source,
    direction,
    status,
    timestampMs: timestamp,
    intervalMs: isMeasured ? interval : null,
    capture: settings ? describeCapture(settings) : null,
    width: positive(principal?.frameWidth),
    height: positive(principal?.frameHeight),
    fps: rate(principal, frames, 1000) ?? (isMeasured ? nonNegative(principal?.framesPerSecond) : null),
    bitrateKbps: sum(streams.map(row => rate(row, bytes, 8))),
    targetBitrateKbps: ratio(targets, 1000),
    retransmissionBitrateKbps: measureRepairs(),
    transportBitrateKbps: rate(pair, bytes, 8),
    availableOutgoingBitrateKbps: ratio(nonNegative(pair?.availableOutgoingBitrate), 1000),
    packetLossPct: measureLoss(),
    droppedFramesPct: ratio(dropped, arrived, 100),
    jitterMs: toMs((isSent ? remote : principal)?.jitter),
    jitterBufferMs: ratio(delta(principal, 'jitterBufferDelay'), delta(principal, 'jitterBufferEmittedCount'), 1000),
    rttMs: toMs(pair?.currentRoundTripTime) ?? toMs(remote?.roundTripTime),
    encodeMsPerFrame: ratio(delta(principal, 'totalEncodeTime'), delta(principal, 'framesEncoded'), 1000),
    decodeMsPerFrame: ratio(delta(principal, 'totalDecodeTime'), decoded, 1000),
    concealmentPct: ratio(delta(principal, 'concealedSamples'), delta(principal, 'totalSamplesReceived'), 100),
    concealmentEvents: delta(principal, 'concealmentEvents'),
    freezeCount: delta(principal, 'freezeCount'),
    freezeDurationMs: toMs(delta(principal, 'totalFreezesDuration')),
    codecs: listCodecs(primary.map(codecOf)),
    activeLayers: primary.length && primary.every(row => delta(row, bytes) !== null) ? active.length : null,
    scalabilityModes: distinct(primary.map(({ scalabilityMode: mode }) => (isScalability(mode) ? mode : null))),
    qualityLimitationReasons: distinct(
      primary.map(row => oneOf(['none', 'cpu', 'bandwidth', 'other'], row.qualityLimitationReason)),
    ),
    encoderImplementation: readImplementation(principal?.encoderImplementation),
    decoderImplementation: readImplementation(principal?.decoderImplementation),
    powerEfficientEncoder: flag(principal?.powerEfficientEncoder),
    powerEfficientDecoder: flag(principal?.powerEfficientDecoder),
    transport: {
      protocol: oneOf(['udp', 'tcp'], local?.protocol),
      relayProtocol: oneOf(['udp', 'tcp', 'tls'], local?.relayProtocol),
      localCandidateType: oneOf(candidates, local?.candidateType),
      remoteCandidateType: oneOf(candidates, byId.get(pair?.remoteCandidateId)?.candidateType),
    },
  };

  const isRepeated = interval !== null && interval <= 0 && signature === baseline?.signature;
  if (timestamp === null || isRepeated) return { sample, baseline };
  return { sample, baseline: { timestamp, signature, rows: new Map(rows.map(row => [keyOf(row), row])) } };
}

/** Null where a row is no younger than the one before. */
function elapsed(row: StatsRow, before: StatsRow | undefined): number | null {
  const [now, then] = [finite(row.timestamp), finite(before?.timestamp)];
  return now !== null && then !== null && now > then ? now - then : null;
}

/** The way that the packets take. Only some browsers name it. */
function findPair(rows: readonly StatsRow[], byId: ReadonlyMap<unknown, StatsRow>): StatsRow | undefined {
  const pairs = rows.filter(row => row.type === 'candidate-pair');
  const named = rows
    .filter(row => row.type === 'transport')
    .map(row => byId.get(row.selectedCandidatePairId))
    .find(row => row?.type === 'candidate-pair');
  if (named) return named;
  const inUse = pairs.filter(row => row.selected === true || (row.nominated === true && row.state === 'succeeded'));
  return inUse.length === 1 ? inUse[0] : undefined;
}

const isScalability = (mode: unknown): mode is string =>
  typeof mode === 'string' && /^[LS][1-9]T[1-9](?:_KEY(?:_SHIFT)?)?$/.test(mode);

function listCodecs(rows: readonly (StatsRow | undefined)[]): MediaStatsSample['codecs'] {
  const codecs = rows.flatMap(row => {
    const mimeType = readCodecName(row);
    return mimeType ? [{ mimeType, clockRate: positive(row?.clockRate), channels: positive(row?.channels) }] : [];
  });
  return [...new Map(codecs.map(codec => [JSON.stringify(codec), codec])).values()];
}

const describeCapture = (settings: MediaTrackSettings): CapturedTrack => ({
  width: positive(settings.width),
  height: positive(settings.height),
  frameRate: nonNegative(settings.frameRate),
  sampleRate: positive(settings.sampleRate),
  channelCount: positive(settings.channelCount),
  echoCancellation: flag(settings.echoCancellation),
  noiseSuppression: flag(settings.noiseSuppression),
  autoGainControl: flag(settings.autoGainControl),
});
