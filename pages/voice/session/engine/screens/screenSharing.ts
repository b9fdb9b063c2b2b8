import type { Room } from 'livekit-client';
import { isSafeScreenCaptureSourceId } from '#contract/exchanges/captureExchanges.ts';
import { createTickets } from '#core/state/tickets.ts';
import type { MediaQualityPreferences } from '../../../capture/mediaQualityPreferences.ts';
import type { OpenedScreen } from '../../../capture/openScreen.ts';
import { browserDisplayId } from '../../../capture/screenCaptureService.ts';
import { contentHint, tuneEncoder } from '../../../capture/screenEncoding.ts';
import { createScreenProfile, type ScreenCaptureOptions } from '../../../capture/screenProfiles.ts';
import type { MediaDiagnosticsStore } from '../../../statistics/mediaDiagnostics.ts';
import type { ScreenSharing } from '../../voiceOperations.ts';
import type { VoiceIntent } from '../../voiceRequests.ts';
import type { CarriedShare } from '../connection/credentialCare.ts';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceResult, VoiceState } from '../state.ts';
import { comesFrom } from '../trackSource.ts';
import { findSentScreen, type OwnScreen, type OwnScreenHolder, shareIdOf, stopTracks } from './ownScreen.ts';
import { failScreenShare } from './screenFailures.ts';
import { publishScreenShareAudio, sendScreen, withdrawScreen } from './sendScreen.ts';

interface Needs {
  readonly state: VoiceState;
  readonly own: OwnScreenHolder;
  readonly diagnostics: MediaDiagnosticsStore;
  readonly preferences: MediaQualityPreferences;
  inTurn<T>(change: () => Promise<T>): Promise<T>;
  /** Comes back with a credential that allows a screen. */
  rejoin(intent: VoiceIntent): Promise<VoiceResult>;
}

type Operations = Pick<
  ScreenSharing,
  'startScreenShare' | 'stopScreenShare' | 'replaceScreenShareSource' | 'setScreenShareAudioEnabled'
>;

export interface OwnScreenSharing extends RoomPart, Operations {
  /** Takes the screen out of a room without ending it, for the next room. */
  detachScreenShareForRefresh(room: Room): Promise<CarriedShare | undefined>;
}

const changedMind = () => new DOMException('The person has changed their mind', 'AbortError');

export function createScreenSharing({ state, own, diagnostics, preferences, ...needs }: Needs): OwnScreenSharing {
  const { inTurn } = needs;
  const requests = createTickets();
  const fail = (reason: Parameters<typeof failScreenShare>[1]) => failScreenShare(state, reason);

  function findObstacle(sourceId: string) {
    const { canShareScreen, screenShares } = state.getSnapshot();
    if (!state.room || !state.isLive()) return 'joinFirst';
    if (!canShareScreen) return 'roleDenied';
    if (own.current || screenShares.length) return 'oneScreen';
    return sourceId === browserDisplayId || isSafeScreenCaptureSourceId(sourceId) ? undefined : 'sourceExpired';
  }

  async function start(
    sourceId: string,
    target = preferences.getScreen().preset,
    label = '',
    change: Partial<ScreenCaptureOptions> = {},
    captured?: OpenedScreen,
  ): Promise<VoiceResult> {
    const isWanted = requests.take('screen');
    return inTurn(async () => {
      if (!isWanted()) return fail('cancelled');
      const obstacle = findObstacle(sourceId);
      if (obstacle) return fail(obstacle);
      // Who came to talk has a credential for talking. Ready credentials say themselves what they allow.
      if (state.way?.request && state.intent !== 'screen' && state.intent !== 'broadcast') {
        const answer = await needs.rejoin('screen');
        if (!answer.ok) return answer;
        if (isWanted() && !state.getSnapshot().canShareScreen) return fail('permissionUnavailable');
      }
      const { room } = state;
      if (!isWanted()) return fail('cancelled');
      if (!room) return fail('roomChanged');
      const isThere = state.ticket(room);
      const options = { ...preferences.getCaptureOptions(), ...change };
      let screen: OwnScreen | undefined;
      try {
        screen = await own.open({ room, sourceId, target, label, options }, captured);
        own.hideWindows();
        if (isWanted() && isThere()) await sendScreen(screen);
        if (!isWanted() || !isThere()) throw changedMind();
        const { includeAudio, frameRate, content } = options;
        preferences.setScreen({ preset: target, includeAudio, frameRate, content });
        return own.present(screen);
      } catch (error) {
        if (screen) own.close(screen);
        await withdrawScreen(room).catch(() => {});
        return fail(explainCapture(error));
      }
    });
  }

  /** The others see the next picture after the last, without a gap. */
  async function exchange(before: OwnScreen, next: OwnScreen, isWanted: () => boolean): Promise<void> {
    const sent = findSentScreen(before.room);
    if (!sent?.sender) throw new Error('The screen is not sent');
    const { video, target, options, source } = next;
    const profile = createScreenProfile(target, options, source);
    if (!isWanted()) throw changedMind();
    video.contentHint = contentHint[options.content];
    try {
      await sent.replaceTrack(video, true);
      await tuneEncoder(sent.sender, profile, options.content);
      if (!isWanted()) throw changedMind();
    } catch (error) {
      if (own.current === before) await sent.replaceTrack(before.video, true).catch(() => own.end(before));
      throw error;
    }
  }

  return {
    follow(room) {
      room.on('localTrackUnpublished', ({ track }) => {
        const screen = own.current;
        // A client that has lost its connection takes everything back for a moment, and then sends it again.
        if (!track || screen?.room !== room || `${room.state}` !== 'connected') return;
        if (track.mediaStreamTrack === screen.video) own.loseRight(screen);
        if (track.mediaStreamTrack === screen.audio) own.loseAudio(screen);
      });
      room.on('trackMuted', (publication, participant) => {
        // Only the server mutes a screen.
        const isOwn = participant === room.localParticipant && comesFrom(publication, 'screen_share');
        if (isOwn && own.current) own.loseRight(own.current);
      });
      room.on('reconnected', () => {
        void inTurn(async () => {
          const screen = own.current;
          if (screen?.room === room && !findSentScreen(room)) await sendScreen(screen).catch(() => own.end(screen));
        });
      });
    },
    release(room) {
      if (own.current?.room === room) own.close(own.current);
    },

    startScreenShare: start,

    async stopScreenShare() {
      requests.clear();
      const screen = own.current ?? own.carried;
      if (screen) own.close(screen);
      return inTurn(async () => {
        try {
          if (state.room && state.isLive()) await withdrawScreen(state.room);
          return state.succeed();
        } catch {
          return fail('stopUnpublishFailed');
        }
      });
    },

    async replaceScreenShareSource(sourceId, target, label = '', change = {}) {
      if (!own.current) return start(sourceId, target, label, change);
      const isWanted = requests.take('screen');
      return inTurn(async () => {
        const before = own.current;
        if (!before) return fail('roomChanged');
        const { room } = before;
        const options = { ...before.options, ...change };
        let next: OwnScreen | undefined;
        try {
          next = await own.open({ room, sourceId, target: target ?? before.target, label, options });
          await exchange(before, next, () => isWanted() && own.current === before);
        } catch {
          if (next) stopTracks(next);
          return fail(isWanted() ? 'replaceFailed' : 'cancelled');
        }
        diagnostics.removeShare(shareIdOf(before));
        diagnostics.count('screenRestartCount');
        own.present(next);
        own.loseAudio(before);
        stopTracks(before);
        await publishScreenShareAudio(next);
        return own.current === next ? own.present(next) : fail('cancelled');
      });
    },

    setScreenShareAudioEnabled: isEnabled =>
      inTurn(async () => {
        const screen = own.current;
        if (isEnabled) {
          if (screen?.audio) return state.succeed();
          diagnostics.update({ systemAudio: 'unavailable' });
          return fail('reselectAudio');
        }
        preferences.setScreen({ includeAudio: false });
        if (screen) {
          screen.options = { ...screen.options, includeAudio: false };
          own.loseAudio(screen);
        }
        diagnostics.update({ systemAudio: 'off' });
        return state.succeed();
      }),

    detachScreenShareForRefresh: room =>
      inTurn(async () => {
        const screen = own.current;
        if (screen?.room !== room) return undefined;
        own.carry(screen);
        await withdrawScreen(room, false);
        return {
          restart: () => inTurn(() => restart(screen)),
          drop: () => own.carried === screen && own.close(screen),
        };
      }),
  };

  async function restart(screen: OwnScreen): Promise<void> {
    if (own.carried !== screen) return;
    if (!state.room) return own.close(screen);
    screen.room = state.room;
    try {
      await sendScreen(screen);
      if (own.carried === screen) own.present(screen);
      else await withdrawScreen(screen.room);
    } catch {
      own.close(screen);
      fail('startFailed');
    }
  }
}

function explainCapture(error: unknown) {
  const { name } = error as Error;
  if (name === 'AbortError') return 'cancelled';
  return name === 'NotAllowedError' || name === 'SecurityError' ? 'permissionDenied' : 'startFailed';
}
