import type { SourceDimensions } from '#contract/exchanges/captureExchanges.ts';
import type { MediaQualityPreferences } from '../../../capture/mediaQualityPreferences.ts';
import { browserDisplayId } from '../../../capture/screenCaptureService.ts';
import { shapeCapture, tuneEncoder } from '../../../capture/screenEncoding.ts';
import {
  createScreenProfile,
  type ScreenCaptureOptions,
  type ScreenRung,
  type ScreenTarget,
  toSize,
} from '../../../capture/screenProfiles.ts';
import type { MediaDiagnosticsStore } from '../../../statistics/mediaDiagnostics.ts';
import type { MediaStatsSample } from '../../../statistics/mediaStatsSample.ts';
import { createScreenAdaptationState, decideScreenAdaptation } from '../../../statistics/screenAdaptation.ts';
import type { ScreenSharing } from '../../voiceOperations.ts';
import type { VoiceState } from '../state.ts';
import { findSentScreen, type OwnScreen, type OwnScreenHolder } from './ownScreen.ts';
import { failScreenShare } from './screenFailures.ts';

interface Needs {
  readonly state: VoiceState;
  readonly own: Pick<OwnScreenHolder, 'current'>;
  readonly diagnostics: MediaDiagnosticsStore;
  readonly preferences: MediaQualityPreferences;
  inTurn<T>(change: () => Promise<T>): Promise<T>;
  readonly replace: ScreenSharing['replaceScreenShareSource'];
  /** What the voice needs of the network, in bits per second. */
  getMicrophoneReserve(): number;
}

export interface ScreenQuality
  extends Pick<ScreenSharing, 'setScreenShareQuality' | 'applyScreenShareResourceEconomy'> {
  /** With each second's measurement: makes the picture smaller where it is too much, and larger again later. */
  adapt(screen: MediaStatsSample | undefined, microphone: MediaStatsSample | undefined): Promise<void>;
}

export function createScreenQuality({ state, own, diagnostics, preferences, inTurn, ...needs }: Needs): ScreenQuality {
  /**
   * Answers why it didn't work; then everything is as before. A device may take a wish and go on as it did: where the size
   * `mustFit`, that counts as a refusal, as a large picture would be sent with what a small one needs.
   */
  async function applyScreenQuality(
    screen: OwnScreen,
    target: ScreenTarget | ScreenRung,
    options: ScreenCaptureOptions,
    mustFit = false,
  ) {
    const sender = findSentScreen(screen.room)?.sender;
    if (own.current !== screen || !sender) return 'roomChanged';
    const profile = createScreenProfile(target, options, screen.source);
    const { video } = screen;
    const before = { constraints: video.getConstraints(), hint: video.contentHint };
    async function restore(): Promise<void> {
      await video.applyConstraints(before.constraints).catch(() => {});
      video.contentHint = before.hint;
    }
    try {
      await shapeCapture(video, profile, options.content);
    } catch {
      return 'constraintsRejected';
    }
    if (mustFit && !delivers(video, profile)) {
      await restore();
      return 'constraintsRejected';
    }
    try {
      await tuneEncoder(sender, profile, options.content);
    } catch {
      await restore();
      return 'encoderRejected';
    }
    return own.current === screen ? undefined : 'roomChanged';
  }

  function settle(screen: OwnScreen, target: ScreenTarget, options: ScreenCaptureOptions): void {
    const source = screen.source ?? toSize(screen.video.getSettings());
    const ladder = createScreenAdaptationState(target, source);
    Object.assign(screen, { target, options, ladder, isRefused: false } satisfies Partial<OwnScreen>);
    diagnostics.update({ adaptation: 'none' });
  }

  return {
    async setScreenShareQuality(target, change = {}) {
      preferences.setScreen({ preset: target, ...change });
      const screen = own.current;
      if (!screen) return state.succeed();
      const options = { ...screen.options, ...change };
      if (isBeyondCapture(screen, target, options)) {
        const answer = await needs.replace(screen.sourceId, target, screen.label, change);
        screen.isRefused = !answer.ok;
        return answer;
      }
      return inTurn(async () => {
        const reason = await applyScreenQuality(screen, target, options);
        screen.isRefused = reason !== undefined;
        if (reason) return failScreenShare(state, reason);
        settle(screen, target, options);
        return state.succeed();
      });
    },

    applyScreenShareResourceEconomy: track =>
      inTurn(async () => {
        const screen = own.current;
        if (screen?.video !== track) return false;
        const options = { ...screen.options, serverEconomy: true };
        if (await applyScreenQuality(screen, screen.target, options)) return false;
        settle(screen, screen.target, options);
        return true;
      }),

    async adapt(sample, microphone) {
      const screen = own.current;
      if (!screen?.ladder || screen.options.serverEconomy) return;
      const options = { ...screen.options, microphoneReserveBps: needs.getMicrophoneReserve() };
      const maxFrameRate = createScreenProfile(screen.target, options, screen.source).frameRate;
      const nowMs = performance.now();
      const seen = { screen: sample, microphone, options, maxFrameRate, nowMs };
      const { state: ladder, target, reason } = decideScreenAdaptation(screen.ladder, seen);
      screen.ladder = ladder;
      if (!target) return;
      const available = sample?.availableOutgoingBitrateKbps;
      const availableUplinkBps = target === '480p' && available ? available * 1000 : undefined;
      await inTurn(async () => {
        if (screen.ladder !== ladder) return;
        if (await applyScreenQuality(screen, target, { ...options, availableUplinkBps }, true)) return;
        screen.ladder = { ...ladder, current: target };
        if (reason) {
          diagnostics.update({ adaptation: reason });
          diagnostics.count('screenDowngradeCount');
        } else if (target === ladder.ceiling) diagnostics.update({ adaptation: 'none' });
      });
    },
  };
}

/** Devices may round sizes otherwise. */
const tolerance = 2;

function delivers(video: MediaStreamTrack, { width, height }: SourceDimensions): boolean {
  const now = toSize(video.getSettings());
  return Boolean(now && Math.abs(now.width - width) <= tolerance && Math.abs(now.height - height) <= tolerance);
}

/** A capture can be made smaller at any time, but it never shows more than it was opened for. */
function isBeyondCapture({ video, sourceId, source }: OwnScreen, target: ScreenTarget, options: ScreenCaptureOptions) {
  // The picker of a browser would ask again.
  if (sourceId === browserDisplayId) return false;
  const { width = 0, height = 0, frameRate = 0 } = video.getSettings();
  const wanted = createScreenProfile(target, options, source);
  const isLarger = Math.max(wanted.width, wanted.height) > Math.max(width, height) + 1;
  return isLarger || wanted.frameRate > frameRate + 1;
}
