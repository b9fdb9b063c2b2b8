export type StatsSource = 'microphone' | 'screen-audio' | 'screen-video';
export type StatsDirection = 'outbound' | 'inbound';

/** Of a track that this page captures. */
export interface CaptureSize {
  readonly width: number | null;
  readonly height: number | null;
  readonly frameRate: number | null;
}

export interface CapturedTrack extends CaptureSize {
  readonly sampleRate: number | null;
  readonly channelCount: number | null;
  readonly echoCancellation: boolean | null;
  readonly noiseSuppression: boolean | null;
  readonly autoGainControl: boolean | null;
}

interface StatsTransport {
  readonly protocol: 'udp' | 'tcp' | null;
  readonly relayProtocol: 'udp' | 'tcp' | 'tls' | null;
  readonly localCandidateType: CandidateType | null;
  readonly remoteCandidateType: CandidateType | null;
}

type CandidateType = 'host' | 'srflx' | 'prflx' | 'relay';

interface StatsCodec {
  readonly mimeType: string;
  readonly clockRate: number | null;
  readonly channels: number | null;
}

/**
 * One second of one sent or received track. What grows over time is told as a rate, and null where two reports can't be
 * compared: at the beginning, after a pause, and when an encoder has started anew.
 */
export interface MediaStatsSample {
  readonly connectionOrdinal: number;
  readonly source: StatsSource;
  readonly direction: StatsDirection;
  readonly status: 'unavailable' | 'warming-up' | 'measured' | 'reset';
  readonly timestampMs: number | null;
  readonly intervalMs: number | null;
  readonly capture: CapturedTrack | null;
  readonly width: number | null;
  readonly height: number | null;
  readonly fps: number | null;
  readonly bitrateKbps: number | null;
  readonly targetBitrateKbps: number | null;
  readonly retransmissionBitrateKbps: number | null;
  readonly transportBitrateKbps: number | null;
  readonly availableOutgoingBitrateKbps: number | null;
  readonly packetLossPct: number | null;
  readonly droppedFramesPct: number | null;
  readonly jitterMs: number | null;
  readonly jitterBufferMs: number | null;
  readonly rttMs: number | null;
  readonly encodeMsPerFrame: number | null;
  readonly decodeMsPerFrame: number | null;
  readonly concealmentPct: number | null;
  readonly concealmentEvents: number | null;
  readonly freezeCount: number | null;
  readonly freezeDurationMs: number | null;
  readonly codecs: readonly StatsCodec[];
  /** How many sizes of a picture are sent at once. */
  readonly activeLayers: number | null;
  readonly scalabilityModes: readonly string[];
  readonly qualityLimitationReasons: readonly string[];
  readonly encoderImplementation: string | null;
  readonly decoderImplementation: string | null;
  readonly powerEfficientEncoder: boolean | null;
  readonly powerEfficientDecoder: boolean | null;
  readonly transport: StatsTransport;
}
