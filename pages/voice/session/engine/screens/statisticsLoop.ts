import type { LocalTrack, RemoteTrack, Room } from 'livekit-client';
import { fallsShort } from '../../../capture/screenProfiles.ts';
import type { MediaDiagnosticsStore, ShareCapture } from '../../../statistics/mediaDiagnostics.ts';
import type { MediaStatsSample, StatsDirection, StatsSource } from '../../../statistics/mediaStatsSample.ts';
import { createStatsSampler } from '../../../statistics/statsSampler.ts';
import { estimateVideoBudget } from '../../../statistics/videoBudget.ts';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceState } from '../state.ts';
import { comesFrom, findTrack } from '../trackSource.ts';
import { findSentScreen, type OwnScreen, type OwnScreenHolder, shareIdOf } from './ownScreen.ts';
import type { ScreenFocus } from './screenFocus.ts';

interface Needs {
  readonly state: VoiceState;
  readonly own: Pick<OwnScreenHolder, 'current'>;
  readonly focus: Pick<ScreenFocus, 'focused'>;
  readonly diagnostics: MediaDiagnosticsStore;
  getMicrophoneReserve(): number;
  /** Once a second while a screen is shared. */
  onScreenMeasured(screen: MediaStatsSample | undefined, microphone: MediaStatsSample | undefined): Promise<unknown>;
}

interface Measured {
  readonly key: string;
  readonly source: StatsSource;
  readonly direction: StatsDirection;
  readonly track: LocalTrack | RemoteTrack;
  readonly shareId?: string;
}

const periodMs = 1_000;
const mostAudio = 30;

/**
 * Measures a call once a second, and only what somebody needs to know: one's own screen, which has to shrink where the
 * network is poor, and all the rest while a panel shows it.
 */
export function createStatisticsLoop({ state, own, focus, diagnostics, ...needs }: Needs): RoomPart {
  const sampler = createStatsSampler();
  let timer: ReturnType<typeof setInterval> | undefined;
  let isBusy = false;

  function list(room: Room): Measured[] {
    const { localParticipant } = room;
    const isWatched = diagnostics.isWatched();
    const found: Measured[] = [];
    const add = (track: Measured['track'] | undefined, about: Omit<Measured, 'track'>) => {
      if (track) found.push({ track, ...about });
    };
    if (!own.current && !isWatched) return found;
    const ofOwn = { direction: 'outbound' } as const;
    add(findTrack(localParticipant, 'microphone')?.track, { key: 'local:microphone', source: 'microphone', ...ofOwn });
    add(findTrack(localParticipant, 'screen_share_audio')?.track, {
      key: 'local:screen-audio',
      source: 'screen-audio',
      ...ofOwn,
    });
    if (own.current)
      add(findSentScreen(room), {
        key: 'local:screen-video',
        source: 'screen-video',
        ...ofOwn,
        shareId: shareIdOf(own.current),
      });
    if (!isWatched) return found;
    const heard = [...room.remoteParticipants.values()].flatMap(({ identity, audioTrackPublications }) =>
      [...audioTrackPublications.values()].map(publication => ({ identity, publication })),
    );
    for (const { identity, publication } of heard.slice(0, mostAudio - found.length))
      add(publication.track, {
        key: `remote:${identity}:${publication.trackSid}`,
        source: comesFrom(publication, 'screen_share_audio') ? 'screen-audio' : 'microphone',
        direction: 'inbound',
      });
    for (const { identity, videoTrackPublications } of room.remoteParticipants.values())
      for (const { track, trackSid } of videoTrackPublications.values()) {
        const key = `remote:${identity}:${trackSid}`;
        if (key === focus.focused) add(track, { key, source: 'screen-video', direction: 'inbound', shareId: key });
      }
    return found;
  }

  async function sampleTrackStats({ key, track, source, direction }: Measured): Promise<MediaStatsSample> {
    const report = await track.getRTCStatsReport().catch(() => undefined);
    const settings = direction === 'outbound' ? track.mediaStreamTrack.getSettings() : undefined;
    return sampler.sample(key, { source, direction, report, settings });
  }

  function forgetEnded(): void {
    const { screenShares, waitingScreens } = state.getSnapshot();
    // What its owner says of a screen is often there before its picture, and isn't said again.
    const known = [focus.focused, ...[...screenShares, ...waitingScreens].map(({ id }) => id)];
    for (const id of Object.keys(diagnostics.getSnapshot().shares))
      if (!known.includes(id)) diagnostics.removeShare(id);
  }

  async function tick(room: Room): Promise<void> {
    const isCurrent = state.ticket(room);
    forgetEnded();
    const measured = list(room);
    if (!measured.length) {
      // Nobody is heard any more, so the last figures are over too.
      if (diagnostics.getSnapshot().samples.length) diagnostics.update({ samples: [] });
      return;
    }
    const samples = await Promise.all(measured.map(sampleTrackStats));
    if (!isCurrent() || timer === undefined) return;
    const find = (key: string) => samples[measured.findIndex(one => one.key === key)];
    const [screen, microphone] = [find('local:screen-video'), find('local:microphone')];
    diagnostics.update({
      samples,
      estimatedVideoBudgetKbps: estimateVideoBudget({
        availableKbps: screen?.availableOutgoingBitrateKbps,
        microphoneReserveKbps: needs.getMicrophoneReserve() / 1000,
        systemAudioKbps: find('local:screen-audio')?.bitrateKbps,
        retransmissionKbps: screen?.retransmissionBitrateKbps,
      }),
    });
    for (const [index, { shareId, direction }] of measured.entries())
      if (shareId) diagnostics.setShare(shareId, { [direction]: samples[index] });
    if (!own.current) return;
    const { audio } = own.current;
    if (audio) diagnostics.update({ systemAudio: audio.muted ? 'muted' : 'publishing' });
    diagnostics.setShare(shareIdOf(own.current), { capture: describeCapture(own.current) });
    await needs.onScreenMeasured(screen, microphone);
  }

  function runStatsLoop(room: Room): void {
    stop();
    diagnostics.update({ connected: true, serverVersion: room.serverInfo?.version || null });
    timer = setInterval(async () => {
      // After a slow second the next one is left out.
      if (isBusy) return;
      isBusy = true;
      await tick(room).finally(() => {
        isBusy = false;
      });
    }, periodMs);
  }
  function stop(): void {
    clearInterval(timer);
    timer = undefined;
    sampler.reset();
  }

  return {
    follow(room) {
      room.on('reconnecting', () => {
        stop();
        diagnostics.update({ connected: false, samples: [] });
        diagnostics.count('reconnectCount');
      });
      room.on('reconnected', () => runStatsLoop(room));
    },
    enter: runStatsLoop,
    release() {
      stop();
      diagnostics.reset();
    },
  };
}

function describeCapture({ video, target, source, ladder, isRefused }: OwnScreen): ShareCapture {
  const { width = null, height = null, frameRate = null } = video.getSettings();
  const { width: sourceWidth = null, height: sourceHeight = null } = source ?? {};
  const isSourceSmaller = ladder !== null && fallsShort(ladder.source, target);
  return { requestedPreset: target, width, height, frameRate, sourceWidth, sourceHeight, isSourceSmaller, isRefused };
}
