/*
 * Decides from one sample after another whether a shared screen should move one rung down or up.
 * The state is never changed in place: a caller passes the last state in and keeps the one that
 * comes back. Trouble is looked for first, and only without it is there a look at headroom; either
 * wish must then last before it becomes a target. The limits for going up are stricter than those
 * for going down, so the picture doesn't swing between two sizes.
 */
import type { SourceDimensions } from '#contract/exchanges/captureExchanges.ts';
import {
  coverSource,
  createScreenProfile,
  type ScreenCaptureOptions,
  type ScreenRung,
  type ScreenTarget,
  screenRungs,
  toRung,
} from '../capture/screenProfiles.ts';
import type { MediaStatsSample } from './mediaStatsSample.ts';

/**
 * Trouble is looked for in this order, and the first that is found is told.
 */
export type AdaptationReason = 'audio-protection' | 'cpu' | 'network';

export interface ScreenAdaptationState {
  /** Never better than what was chosen, nor than the source. */
  readonly ceiling: ScreenRung;
  /**
   * A decision leaves this as it is. Whoever carries out a target has to put the new rung here.
   */
  readonly current: ScreenRung;
  readonly source: SourceDimensions;
  /** A step is taken only when several seconds have asked for it without a break. */
  readonly pending: {
    readonly kind: 'downgrade' | 'recovery';
    readonly sinceMs: number;
    readonly samples: number;
  } | null;
  readonly observedAtMs: number | null;
  /**
   * When the last step was decided, whether or not it was then carried out.
   */
  readonly attemptedAtMs: number | null;
}

export interface ScreenAdaptationDecision {
  readonly state: ScreenAdaptationState;
  readonly target: ScreenRung | null;
  /** Null for a step up. */
  readonly reason: AdaptationReason | null;
}

/**
 * After a longer silence nobody knows what happened between, so a pending wish is dropped.
 */
const longestGapMs = 5_000;
const holdMs = { downgrade: 8_000, recovery: 45_000 };
/**
 * Time alone isn't enough: with samples 4 seconds apart, 8 seconds would hold only three.
 */
const leastSamples = 5;
/** Each step freezes the picture for a moment. */
const restMs = 15_000;

export function createScreenAdaptationState(
  target: ScreenTarget,
  source: SourceDimensions | undefined,
): ScreenAdaptationState | null {
  if (!source) return null;
  // Rungs are ordered from small to large, so the lower index is the smaller picture.
  const lower = Math.min(screenRungs.indexOf(toRung(target)), screenRungs.indexOf(coverSource(source)));
  const current = screenRungs[lower]!;
  return { ceiling: current, current, source, pending: null, observedAtMs: null, attemptedAtMs: null };
}

interface Observation {
  readonly screen: MediaStatsSample | undefined;
  readonly microphone: MediaStatsSample | undefined;
  readonly options: ScreenCaptureOptions;
  readonly maxFrameRate: number | undefined;
  /** Of a clock that never jumps. */
  readonly nowMs: number;
}

/** Whether a shared screen should be sent smaller, or may be sent larger again. */
export function decideScreenAdaptation(before: ScreenAdaptationState, seen: Observation): ScreenAdaptationDecision {
  const { screen, nowMs } = seen;
  const lastMs = before.observedAtMs;
  // The same moment seen twice must not count as two samples.
  if (lastMs !== null && nowMs <= lastMs) return { state: before, target: null, reason: null };
  const state = { ...before, observedAtMs: nowMs };
  const pending = lastMs === null || nowMs - lastMs > longestGapMs ? null : before.pending;
  // Leaves the size alone, but still notes the time of this sample. Passing null forgets a wish
  // that was building up.
  const wait = (next: ScreenAdaptationState['pending']) => ({
    state: { ...state, pending: next },
    target: null,
    reason: null,
  });
  // A picture that nobody watches isn't sent, and says nothing of the network.
  if (screen?.status !== 'measured' || screen.fps === 0) return wait(null);

  const step = screenRungs.indexOf(state.current);
  const reason = findTrouble(state, screen, seen);
  const lower = screenRungs[step - 1];
  const higher = state.current === state.ceiling ? undefined : screenRungs[step + 1];
  // Trouble on the smallest rung finds no lower one and gives no target. It never leads to a look
  // at headroom.
  const target = reason ? lower : higher && hasHeadroom(state, screen, seen, higher) ? higher : undefined;
  if (!target) return wait(null);

  const kind = reason ? 'downgrade' : 'recovery';
  // A wish of the other kind starts its own count and time.
  const held =
    pending?.kind === kind
      ? { ...pending, samples: pending.samples + 1 }
      : ({ kind, sinceMs: nowMs, samples: 1 } satisfies ScreenAdaptationState['pending']);
  const isRested = state.attemptedAtMs === null || nowMs - state.attemptedAtMs >= restMs;
  // While the rest since the last step isn't over, the wish keeps its count, so the step can
  // follow as soon as the rest ends.
  if (held.samples < leastSamples || nowMs - held.sinceMs < holdMs[kind] || !isRested) return wait(held);
  return { state: { ...state, pending: null, attemptedAtMs: nowMs }, target, reason };
}

/**
 * An unknown value never reaches a limit, so it is no trouble and no headroom either.
 */
const atLeast = (value: number | null | undefined, limit: number) => typeof value === 'number' && value >= limit;
/**
 * Also falls back to 30 for a rate of 0, which would otherwise divide by zero.
 */
const msPerFrame = ({ maxFrameRate }: Observation) => 1000 / (maxFrameRate || 30);
/**
 * In kbps, like the samples. The known uplink is left out, so that the figure tells what the rung
 * wants.
 */
const estimate = ({ source }: ScreenAdaptationState, { options }: Observation, rung: ScreenRung) =>
  createScreenProfile(rung, { ...options, availableUplinkBps: undefined }, source).estimatedUplinkBitrate / 1000;

/** The voice comes first: whoever shares a screen must still be understood. */
function findTrouble(
  state: ScreenAdaptationState,
  screen: MediaStatsSample,
  seen: Observation,
): AdaptationReason | null {
  const voice = seen.microphone?.status === 'measured' ? seen.microphone : undefined;
  if (atLeast(voice?.packetLossPct, 3) || atLeast(voice?.concealmentPct, 2) || atLeast(voice?.jitterMs, 60))
    return 'audio-protection';
  const limits = screen.qualityLimitationReasons;
  if (limits.includes('cpu') || atLeast(screen.encodeMsPerFrame, 0.9 * msPerFrame(seen))) return 'cpu';
  const available = screen.availableOutgoingBitrateKbps;
  // For a rung estimated at 4000 kbps, less than 3000 is narrow. To climb to that same rung takes
  // 5000.
  const isNarrow = available !== null && available < 0.75 * estimate(state, seen, state.current);
  const isSlow = atLeast(screen.packetLossPct, 5) || atLeast(screen.rttMs, 400);
  return limits.includes('bandwidth') || isSlow || isNarrow ? 'network' : null;
}

/** Only what was measured and found good lets the picture grow. */
function hasHeadroom(
  state: ScreenAdaptationState,
  screen: MediaStatsSample,
  seen: Observation,
  next: ScreenRung,
): boolean {
  // An empty list of limits or an unknown encoding time forbids growing, while unknown loss or
  // round trip time counts as zero.
  const { qualityLimitationReasons: limits, encodeMsPerFrame: encoding, packetLossPct, rttMs } = screen;
  return (
    limits.length > 0 &&
    limits.every(limit => limit === 'none') &&
    encoding !== null &&
    encoding < 0.7 * msPerFrame(seen) &&
    atLeast(screen.availableOutgoingBitrateKbps, 1.25 * estimate(state, seen, next)) &&
    (packetLossPct ?? 0) <= 1 &&
    (rttMs ?? 0) < 250
  );
}
