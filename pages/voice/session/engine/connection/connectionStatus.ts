import type { Room } from 'livekit-client';
import type { PresenceChimePlayer } from '../../../devices/presenceChimes.ts';
import { explainVoiceFailure } from '../../explainVoiceFailure.ts';
import type { VoiceSessionSnapshot } from '../../voiceSnapshot.ts';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceState } from '../state.ts';

/** By what the client names the reason. All others mean that the connection was lost. */
const codes: Readonly<Record<number, string | undefined>> = {
  1: undefined,
  2: 'VOICE_SESSION_REPLACED',
  4: 'VOICE_ACCESS_REVOKED',
  5: 'VOICE_ROOM_ENDED',
  7: 'VOICE_TOKEN_FAILED',
  10: 'VOICE_ROOM_ENDED',
};

function mapDisconnectReason(reason: number): Pick<VoiceSessionSnapshot, 'error' | 'errorCode'> {
  const code = reason in codes ? codes[reason] : 'VOICE_CONNECTION_FAILED';
  return { error: code ? explainVoiceFailure({ code }) : null, errorCode: code ?? null };
}

/** Most interruptions are over before anybody misses a word. */
const unnoticedMs = 3000;

interface Needs {
  readonly state: VoiceState;
  readonly chimes: PresenceChimePlayer;
  /** The room has ended by itself. */
  onEnded(room: Room): void;
}

export interface ConnectionStatus extends RoomPart {
  /** Of this session, or of the last one. Undefined before any. */
  getDuration(): number | undefined;
}

/** Tells how the connection is, and notices when it has ended without anybody wishing so. */
export function createConnectionStatus({ state, chimes, onEnded }: Needs): ConnectionStatus {
  let connectedAt: number | undefined;
  let lastDuration: number | undefined;
  let entered: Room | undefined;
  const measure = () => (connectedAt === undefined ? lastDuration : Date.now() - connectedAt);

  return {
    getDuration: measure,

    follow(room) {
      let isReturning = false;
      let interruption: ReturnType<typeof setTimeout> | undefined;
      const isCurrent = () => state.room === room;
      function noteLoss() {
        if (!isCurrent() || isReturning) return;
        isReturning = true;
        state.counts.reconnects++;
        state.publish({ status: 'reconnecting' });
      }
      // The click that leads into the room also allows its sounds.
      chimes.prime();

      // The client says that it is reconnecting only after a quarter of a minute in silence.
      room.on('signalReconnecting', () => {
        clearTimeout(interruption);
        interruption = setTimeout(noteLoss, unnoticedMs);
      });
      room.on('reconnecting', noteLoss);
      room.on('reconnected', () => {
        clearTimeout(interruption);
        if (!isCurrent()) return;
        isReturning = false;
        state.publish({ status: 'connected', error: null, errorCode: null });
      });
      room.on('disconnected', (reason = 0) => {
        // Whoever connects hears of a failure from the attempt itself.
        if (!isCurrent() || entered !== room) return;
        onEnded(room);
        state.publish({
          status: 'disconnected',
          roomName: null,
          roomContext: null,
          canShareScreen: false,
          ...mapDisconnectReason(reason),
        });
      });
    },

    enter(room) {
      entered = room;
      // A room may be replaced under a running session. For people it is the same one.
      if (state.getSnapshot().status !== 'reconnecting') chimes.playJoin();
      connectedAt ??= Date.now();
    },

    release() {
      if (connectedAt === undefined || state.isEntering) return;
      chimes.playLeave();
      lastDuration = measure();
      connectedAt = undefined;
    },
  };
}
