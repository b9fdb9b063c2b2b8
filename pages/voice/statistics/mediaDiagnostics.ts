import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { ScreenTarget } from '../capture/screenProfiles.ts';
import type { ScreenQualityMessage } from '../session/screenQualityMessage.ts';
import type { CaptureSize, MediaStatsSample } from './mediaStatsSample.ts';
import type { AdaptationReason } from './screenAdaptation.ts';

export interface ShareCapture extends CaptureSize {
  readonly requestedPreset: ScreenTarget;
  readonly sourceWidth: number | null;
  readonly sourceHeight: number | null;
  /** It has less to show than was asked for. */
  readonly isSourceSmaller: boolean;
  /** The device couldn't follow the last choice. */
  readonly isRefused: boolean;
}

/** Each part is written by whoever measures it. */
interface MediaShareDiagnostics {
  readonly capture?: ShareCapture;
  readonly outbound?: MediaStatsSample;
  readonly inbound?: MediaStatsSample;
  /** What is really drawn of a received screen. */
  readonly render?: CaptureSize;
  /** What its owner says of it. */
  readonly publisher?: ScreenQualityMessage;
}

interface MediaDiagnosticsSnapshot {
  readonly lifecycle: {
    readonly reconnectCount: number;
    readonly screenDowngradeCount: number;
    readonly screenRestartCount: number;
  };
  readonly connected: boolean;
  readonly serverVersion: string | null;
  readonly samples: readonly MediaStatsSample[];
  /** By the ids of the shared screens. */
  readonly shares: Readonly<Record<string, MediaShareDiagnostics>>;
  readonly systemAudio: 'off' | 'publishing' | 'unavailable' | 'muted' | 'ended';
  readonly adaptation: 'none' | AdaptationReason;
  readonly estimatedVideoBudgetKbps: number | null;
}

type Lifecycle = MediaDiagnosticsSnapshot['lifecycle'];

export interface MediaDiagnosticsStore extends ReadableStore<MediaDiagnosticsSnapshot> {
  /** Measuring many people costs something, so it is done while somebody looks. */
  isWatched(): boolean;
  update(change: Partial<MediaDiagnosticsSnapshot>): void;
  count(what: keyof Lifecycle): void;
  setShare(id: string, change: MediaShareDiagnostics): void;
  removeShare(id: string): void;
  reset(): void;
}

const nothing: MediaDiagnosticsSnapshot = {
  lifecycle: {
    reconnectCount: 0,
    screenDowngradeCount: 0,
    screenRestartCount: 0,
  },
  connected: false,
  serverVersion: null,
  samples: [],
  shares: {},
  systemAudio: 'off',
  adaptation: 'none',
  estimatedVideoBudgetKbps: null,
};

/** How well a call gets across, for those who look at it. It names nobody's device and no room. */
export function createMediaDiagnosticsStore(): MediaDiagnosticsStore {
  const store = createStore(nothing);
  let watchers = 0;
  const update = (change: Partial<MediaDiagnosticsSnapshot>) => store.update(before => ({ ...before, ...change }));
  return {
    getSnapshot: store.getSnapshot,
    subscribe(listener) {
      const stop = store.subscribe(listener);
      watchers += 1;
      return () => {
        stop();
        watchers -= 1;
      };
    },
    isWatched: () => watchers > 0,
    update,
    count(what) {
      const { lifecycle } = store.getSnapshot();
      update({ lifecycle: { ...lifecycle, [what]: lifecycle[what] + 1 } });
    },
    setShare(id, change) {
      const { shares } = store.getSnapshot();
      update({ shares: { ...shares, [id]: { ...shares[id], ...change } } });
    },
    removeShare(id) {
      const { [id]: known, ...shares } = store.getSnapshot().shares;
      if (known) update({ shares });
    },
    reset: () => store.set(nothing),
  };
}

export const mediaDiagnosticsStore = createMediaDiagnosticsStore();
