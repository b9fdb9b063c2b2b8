import type { Room, Track } from 'livekit-client';
import { isSafeScreenCaptureSourceId } from '#contract/exchanges/captureExchanges.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { createTickets } from '#core/state/tickets.ts';
import { createSystemAudioOptions } from '../../audio/audioQualityProfile.ts';
import type { MediaQualityPreferences } from '../../capture/mediaQualityPreferences.ts';
import type { openScreen } from '../../capture/openScreen.ts';
import { browserDisplayId } from '../../capture/screenCaptureService.ts';
import { createScreenPublishOptions, shapeCapture, tuneEncoder } from '../../capture/screenEncoding.ts';
import {
  createScreenProfile,
  type ScreenCaptureOptions,
  type ScreenTarget,
  toSize,
} from '../../capture/screenProfiles.ts';
import type { MediaDiagnosticsStore } from '../../statistics/mediaDiagnostics.ts';
import { createScreenAdaptationState } from '../../statistics/screenAdaptation.ts';
import type { ScreenSharing } from '../voiceOperations.ts';
import type { VoiceIntent } from '../voiceRequests.ts';
import type { CarriedShare } from './credentialCare.ts';
import { streamOf } from './mediaStreams.ts';
import { findSentScreen, type OwnScreen, type OwnScreenHolder, shareIdOf } from './ownScreen.ts';
import type { RoomPart } from './roomPart.ts';
import { failScreenShare } from './screenFailures.ts';
import type { VoiceResult, VoiceState } from './state.ts';
import { comesFrom } from './trackSource.ts';
import type { VideoViews } from './videoViews.ts';

interface Needs {
  readonly state: VoiceState;
  readonly own: OwnScreenHolder;
  readonly views: Pick<VideoViews, 'showOwnScreen'>;
  readonly diagnostics: MediaDiagnosticsStore;
  readonly preferences: MediaQualityPreferences;
  readonly open: typeof openScreen;
  /** One change of the shared screen after another. */
  inTurn<T>(change: () => Promise<T>): Promise<T>;
  /** Comes back with a credential that allows a screen. */
  rejoin(intent: VoiceIntent): Promise<VoiceResult>;
  /** Keeps the application's own windows out of the picture, and the machine awake. */
  protect(isShared: boolean): void;
}

type Operations = Pick<
  ScreenSharing,
  'startScreenShare' | 'stopScreenShare' | 'replaceScreenShareSource' | 'setScreenShareAudioEnabled'
>;

export interface OwnScreenSharing extends RoomPart, Operations {
  /** Takes the screen out of a room without ending it, for the next room. */
  carry(room: Room): Promise<CarriedShare | undefined>;
}

export function createScreenSharing({ state, own, views, diagnostics, inTurn, ...needs }: Needs): OwnScreenSharing {
  const requests = createTickets();
  let carried: OwnScreen | undefined;
  const fail = (reason: Parameters<typeof failScreenShare>[1]) => failScreenShare(state, reason);

  function stopTracks({ video, audio }: Pick<OwnScreen, 'video' | 'audio'>): void {
    video.stop();
    audio?.stop();
  }

  /** Nothing of the screen leaves this machine any more when this returns. */
  function close(screen: OwnScreen): void {
    stopTracks(screen);
    if (own.current === screen) own.current = undefined;
    if (carried === screen) carried = undefined;
    needs.protect(false);
    views.showOwnScreen(undefined);
    diagnostics.removeShare(shareIdOf(screen));
    diagnostics.update({ systemAudio: 'off', adaptation: 'none' });
    state.publish({ screenSharing: false });
  }

  async function withdraw({ room, video, audio }: OwnScreen): Promise<void> {
    if (!state.isLive(room)) return;
    await room.localParticipant.unpublishTrack(video);
    if (audio) await room.localParticipant.unpublishTrack(audio);
  }

  /** The window was closed, or the person took back what they had allowed. */
  function end(screen: OwnScreen): void {
    if (own.current !== screen && carried !== screen) return;
    close(screen);
    fail('sourceEnded');
    void inTurn(() => withdraw(screen)).catch(() => {});
  }

  function loseAudio(screen: OwnScreen): void {
    const { audio } = screen;
    if (!audio) return;
    screen.audio = undefined;
    audio.stop();
    if (own.current === screen) diagnostics.update({ systemAudio: 'ended' });
    void screen.room.localParticipant.unpublishTrack(audio).catch(() => {});
  }

  async function open(
    room: Room,
    sourceId: string,
    target: ScreenTarget,
    label: string,
    options: ScreenCaptureOptions,
  ): Promise<OwnScreen> {
    const { stream, source } = await needs.open(sourceId, target, options);
    const [video] = stream.getVideoTracks();
    const [audio] = stream.getAudioTracks();
    if (video?.readyState !== 'live') {
      for (const track of stream.getTracks()) track.stop();
      throw new Error('The screen shows nothing');
    }
    const ladder = createScreenAdaptationState(target, source ?? toSize(video.getSettings()));
    const sourceLabel = label.trim().slice(0, 80) || 'Your shared screen';
    const screen = { ...{ room, video, audio, sourceId, source, label: sourceLabel }, ...{ target, options, ladder } };
    video.addEventListener('ended', () => end(screen));
    audio?.addEventListener('ended', () => loseAudio(screen));
    return screen;
  }

  /** Without its sound a screen is still worth seeing. */
  async function sendAudio(screen: OwnScreen): Promise<void> {
    const { room, audio } = screen;
    if (!audio) return;
    audio.contentHint = 'music';
    try {
      await room.localParticipant.publishTrack(audio, {
        ...createSystemAudioOptions(audio.getSettings().channelCount),
        ...{ name: 'screen-share-audio', source: 'screen_share_audio' as Track.Source },
      });
    } catch (error) {
      const reason = error instanceof Error ? error.name : 'unknown';
      loggingService.logWarn('The sound of a shared screen could not be sent.', { reason }, 'voice');
      audio.stop();
      screen.audio = undefined;
    }
  }

  async function send(screen: OwnScreen): Promise<void> {
    const { room, video, target, options, source } = screen;
    const profile = createScreenProfile(target, options, source);
    await shapeCapture(video, profile, options.content);
    const published = createScreenPublishOptions(profile, options.content);
    await room.localParticipant.publishTrack(video, { ...published, source: 'screen_share' as Track.Source });
    await sendAudio(screen);
  }

  function present(screen: OwnScreen): VoiceResult {
    own.current = screen;
    carried = undefined;
    views.showOwnScreen({ id: shareIdOf(screen), stream: streamOf(screen.video), sourceLabel: screen.label });
    const sound = screen.audio ? 'publishing' : 'unavailable';
    diagnostics.update({ systemAudio: screen.options.includeAudio ? sound : 'off', adaptation: 'none' });
    needs.protect(true);
    state.publish({ screenSharing: true, error: null, errorCode: null });
    return state.succeed();
  }

  function findObstacle(sourceId: string) {
    const { canShareScreen, screenShares } = state.getSnapshot();
    if (!state.room || !state.isLive()) return 'joinFirst';
    if (!canShareScreen) return 'roleDenied';
    if (own.current || screenShares.length) return 'oneScreen';
    return sourceId === browserDisplayId || isSafeScreenCaptureSourceId(sourceId) ? undefined : 'sourceExpired';
  }

  async function start(
    sourceId: string,
    target = needs.preferences.getScreen().preset,
    label = '',
    change: Partial<ScreenCaptureOptions> = {},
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
      }
      const { room } = state;
      if (!isWanted()) return fail('cancelled');
      if (!room) return fail('roomChanged');
      const isThere = state.ticket(room);
      const options = { ...needs.preferences.getCaptureOptions(), ...change };
      let screen: OwnScreen | undefined;
      try {
        screen = await open(room, sourceId, target, label, options);
        if (isWanted() && isThere()) await send(screen);
        if (!isWanted() || !isThere()) throw new DOMException('The person has changed their mind', 'AbortError');
        const { includeAudio, frameRate, content } = options;
        needs.preferences.setScreen({ preset: target, includeAudio, frameRate, content });
        return present(screen);
      } catch (error) {
        if (screen) {
          close(screen);
          await withdraw(screen).catch(() => {});
        }
        return fail(explainCapture(error));
      }
    });
  }

  return {
    follow(room) {
      const isOwn = (media: MediaStreamTrack | undefined, kind: 'video' | 'audio') =>
        own.current?.room === room && media !== undefined && own.current[kind] === media;
      room.on('localTrackUnpublished', ({ track }) => {
        // A client that has lost its connection takes everything back for a moment, and then sends it again.
        if (`${room.state}` !== 'connected') return;
        if (isOwn(track?.mediaStreamTrack, 'video')) end(own.current!);
        else if (isOwn(track?.mediaStreamTrack, 'audio')) loseAudio(own.current!);
      });
      room.on('trackMuted', (publication, participant) => {
        // Only the server mutes a screen.
        if (participant === room.localParticipant && comesFrom(publication, 'screen_share') && own.current)
          end(own.current);
      });
      room.on('reconnected', () => {
        void inTurn(async () => {
          const screen = own.current;
          if (screen?.room === room && !findSentScreen(room)) await send(screen).catch(() => end(screen));
        });
      });
    },
    release(room) {
      if (own.current?.room === room) close(own.current);
    },

    startScreenShare: start,

    async stopScreenShare() {
      requests.clear();
      const screen = own.current ?? carried;
      if (screen) close(screen);
      return inTurn(async () => {
        try {
          if (screen) await withdraw(screen);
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
        const sent = before && findSentScreen(before.room);
        if (!before || !sent?.sender) return fail('roomChanged');
        const isCurrent = () => isWanted() && own.current === before;
        const options = { ...before.options, ...change };
        let next: OwnScreen | undefined;
        try {
          next = await open(before.room, sourceId, target ?? before.target, label, options);
          const profile = createScreenProfile(next.target, options, next.source);
          await shapeCapture(next.video, profile, options.content);
          if (!isCurrent()) throw new DOMException('The person has changed their mind', 'AbortError');
          // The others see the next picture after the last, without a gap.
          await sent.replaceTrack(next.video, true);
          await tuneEncoder(sent.sender, profile, options.content);
          if (!isCurrent()) throw new DOMException('The person has changed their mind', 'AbortError');
        } catch {
          if (next) stopTracks(next);
          if (own.current === before) await sent.replaceTrack(before.video, true).catch(() => end(before));
          return fail(isWanted() ? 'replaceFailed' : 'cancelled');
        }
        own.current = next;
        stopTracks(before);
        diagnostics.removeShare(shareIdOf(before));
        if (before.audio) await before.room.localParticipant.unpublishTrack(before.audio).catch(() => {});
        await sendAudio(next);
        diagnostics.count('screenRestartCount');
        return own.current === next ? present(next) : fail('cancelled');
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
        needs.preferences.setScreen({ includeAudio: false });
        if (screen) {
          screen.options = { ...screen.options, includeAudio: false };
          loseAudio(screen);
        }
        diagnostics.update({ systemAudio: 'off' });
        return state.succeed();
      }),

    carry: room =>
      inTurn(async () => {
        const screen = own.current;
        if (screen?.room !== room) return undefined;
        own.current = undefined;
        carried = screen;
        const { video, audio } = screen;
        for (const track of [video, audio]) if (track) await room.localParticipant.unpublishTrack(track, false);
        return {
          restart: () =>
            inTurn(async () => {
              if (carried !== screen || !state.room) return;
              screen.room = state.room;
              try {
                await send(screen);
                if (carried === screen) present(screen);
                else await withdraw(screen);
              } catch {
                close(screen);
                fail('startFailed');
              }
            }),
          drop: () => carried === screen && close(screen),
        };
      }),
  };
}

function explainCapture(error: unknown) {
  const { name } = error as Error;
  if (name === 'AbortError') return 'cancelled';
  return name === 'NotAllowedError' || name === 'SecurityError' ? 'permissionDenied' : 'startFailed';
}
