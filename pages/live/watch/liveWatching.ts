import { loggingService } from '#core/logging/loggingService.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import { createTickets } from '#core/state/tickets.ts';
import { kept } from '#shell/kernel/kept.ts';
import { type VoiceSession, voiceSession } from '#voice/session/voiceSession.ts';
import { isLiveStatus } from '../shares/liveScreenShareLiveness.ts';
import { type LiveScreenShareService, liveScreenShareService } from '../shares/liveScreenShareService.ts';
import { type LiveViewerAdmission, liveAdmission } from './liveAdmission.ts';
import { isWatchAdmissionErrorCode, normalizeLiveSessionId } from './liveWatchModel.ts';
import { type Alarm, createAlarm } from './parts/alarm.ts';
import { type VisitNeeds, visitStream } from './parts/visitStream.ts';
import { describeWatch, isInStreamRoom, type LiveWatch, nothingKnown, type WatchFacts } from './parts/watchFacts.ts';

interface Needs extends VisitNeeds {
  readonly voice: VoiceSession;
  readonly admission: LiveViewerAdmission;
  readonly shares: Pick<
    LiveScreenShareService,
    'getVisibleLiveShareById' | 'subscribeToLiveShareSession' | 'heartbeatViewer' | 'leaveAsViewer'
  >;
}

interface WatchHost {
  /** Asks whoever is in another room whether to leave it, and leaves it in the way that tells the others there. */
  leaveOtherRoom(): Promise<boolean>;
  /** They would rather stay there. */
  onStay(): void;
}

export interface LiveWatching extends ReadableStore<LiveWatch> {
  start(): () => void;
  retry(): void;
  /** Answers false when the person still stands in line. */
  leaveQueue(): Promise<boolean>;
  /** From 0 to 1, for this stream only. It begins silent. */
  setVolume(volume: number): void;
}

const pauseBetweenReads = 30_000;
/** Many come back to their windows at the same moment. */
const soon = () => 1_500 + 1_000 * Math.random();
const endsOfRooms: readonly unknown[] = ['VOICE_ACCESS_REVOKED', 'VOICE_ROOM_ENDED', 'VOICE_PERMISSION_DENIED'];

/** Lets people watch one stream after another: the next begins when the last has been left. */
export function createLiveWatching({ voice, shares, admission }: Needs) {
  const inTurn = createTaskQueues();

  return (givenId: string, host: WatchHost): LiveWatching => {
    const id = normalizeLiveSessionId(givenId);
    const facts = createStore<WatchFacts>(id ? nothingKnown : { ...nothingKnown, loadErrorCode: 'VALIDATION_ERROR' });
    const reads = createTickets();
    let visit: { readonly ending: AbortController; readonly alarm: Alarm } | undefined;
    let leaving: Promise<unknown> = Promise.resolve();
    let volume = 0;
    let applyVolume: ((volume: number) => void) | undefined;

    const know = (news: Partial<WatchFacts>) => facts.update(known => ({ ...known, ...news }));

    /** It doesn't begin again by itself. */
    function endVisit(news: Partial<WatchFacts> = {}): void {
      visit?.ending.abort();
      applyVolume = undefined;
      know({ queue: null, hasEntered: false, hasReservedSeat: false, ...news });
    }
    function forgetVisit(): void {
      endVisit();
      visit = undefined;
    }

    function beginVisit(session: NonNullable<WatchFacts['session']>): void {
      const ending = new AbortController();
      const { signal } = ending;
      const own = { ending, alarm: createAlarm(signal) };
      visit = own;
      know({ joinErrorCode: null });
      const tell = (news: Partial<WatchFacts>) => visit === own && know(news);
      void inTurn('visit', async () => {
        if (signal.aborted) return;
        const joinErrorCode = await visitStream(
          { voice, shares, admission },
          {
            session,
            signal,
            alarm: own.alarm,
            async leaveOtherRoom() {
              const hasLeft = await host.leaveOtherRoom();
              if (!hasLeft && !signal.aborted) host.onStay();
              return hasLeft;
            },
            untilDecided: () => leaving,
            getVolume: () => volume,
            onQueue: queue => tell({ queue }),
            onCount(viewerCount) {
              const { session: shown } = facts.getSnapshot();
              if (shown) tell({ session: { ...shown, viewerCount } });
            },
            onReservedSeat: () => tell({ hasReservedSeat: true }),
            onEntered(apply) {
              applyVolume = apply;
              apply(volume);
              tell({ queue: null, hasEntered: true });
            },
          },
        ).catch((error: unknown) => {
          loggingService.logWarn('A live stream could not be entered.', { error }, 'live');
          return 'LIVE_JOIN_FAILED';
        });
        if (joinErrorCode && visit === own) endVisit({ joinErrorCode });
      });
    }

    async function read(): Promise<void> {
      if (!id) return;
      const isCurrent = reads.take('session');
      const answer = await shares.getVisibleLiveShareById(id);
      if (!isCurrent()) return;
      if (answer.ok) know({ session: answer.data, loadErrorCode: null, hadAccess: true });
      else if (isWatchAdmissionErrorCode(answer.error.code) || !facts.getSnapshot().session) {
        know({ session: null, loadErrorCode: answer.error.code });
      }
      const { session } = facts.getSnapshot();
      if (!session || !isLiveStatus(session.status)) forgetVisit();
      else if (!visit) beginVisit(session);
    }

    const state = deriveStore({ facts, voice }, ({ facts, voice }) => describeWatch(facts, voice));
    return {
      getSnapshot: state.getSnapshot,
      subscribe: state.subscribe,

      start() {
        if (!id) return () => {};
        const hurry = () => {
          if (!document.hidden && facts.getSnapshot().queue) visit?.alarm.hurry(soon());
        };
        let error = voice.getSnapshot().errorCode;
        const stops = [
          shares.subscribeToLiveShareSession(id, {
            onSessionChange: read,
            onLiveStateChange: hurry,
            onAdRevisionChange: () => facts.update(known => ({ ...known, adRevision: known.adRevision + 1 })),
          }),
          voice.subscribe(snapshot => {
            const { session, hasEntered } = facts.getSnapshot();
            if (snapshot.errorCode !== error && endsOfRooms.includes(snapshot.errorCode)) void read();
            error = snapshot.errorCode;
            // Somebody has called, or the person has gone to talk elsewhere.
            const isElsewhere = snapshot.status === 'connected' && session && !isInStreamRoom(snapshot, session);
            if (hasEntered && isElsewhere) endVisit({ joinErrorCode: 'LIVE_ROOM_LEFT' });
          }),
        ];
        const timer = setInterval(read, pauseBetweenReads);
        document.addEventListener('visibilitychange', hurry);
        window.addEventListener('focus', hurry);
        void read();
        // Its code arrives meanwhile. Whoever then enters hears if it can't be had.
        voice.open().catch(() => {});
        return () => {
          for (const stop of stops) stop();
          clearInterval(timer);
          document.removeEventListener('visibilitychange', hurry);
          window.removeEventListener('focus', hurry);
          reads.clear();
          forgetVisit();
        };
      },

      retry() {
        forgetVisit();
        know({ joinErrorCode: null });
        void read();
      },

      async leaveQueue() {
        if (!id || !facts.getSnapshot().queue) return false;
        const answering = admission.leave(id);
        leaving = answering;
        const { ok } = await answering;
        if (ok) endVisit();
        return ok;
      },

      setVolume(next) {
        volume = next;
        applyVolume?.(volume);
      },
    };
  };
}

export const liveWatching = kept('liveWatching', ({ use }) =>
  createLiveWatching({ voice: use(voiceSession), shares: liveScreenShareService, admission: liveAdmission }),
);
