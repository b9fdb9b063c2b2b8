import type { Room } from 'livekit-client';
import type { Store } from '#core/state/store.ts';
import { failure, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { VoiceIntent, VoiceJoinRequest } from '../voiceRequests.ts';
import type { VoiceSessionSnapshot } from '../voiceSnapshot.ts';

export type VoiceResult = ServiceResult<VoiceSessionSnapshot>;

/** Asked after every wait: false once something newer has taken the place of what took the ticket. */
export type Ticket = () => boolean;

/**
 * What all parts of the engine share. It knows none of them. Nothing but `publish` changes the snapshot.
 *
 * The snapshot tells what is; the wishes tell what the person wants. They differ while a room connects, and when a
 * device fails: a microphone that comes back then speaks again only for those who had not muted it.
 */
export interface VoiceState {
  /** The one room that counts, from before it connects until it ends. */
  room: Room | undefined;
  /** What the credential of the room was issued for. */
  intent: VoiceIntent | undefined;
  /** How the room was joined. Undefined for rooms that were entered with a ready credential. */
  request: VoiceJoinRequest | undefined;
  readonly wishes: { muted: boolean; camera: boolean; cameraDevice: string };
  readonly counts: { reconnects: number; joins: number; failedJoins: number; deviceErrors: number };

  getSnapshot(): VoiceSessionSnapshot;
  publish(change: Partial<VoiceSessionSnapshot>): void;
  /** Shows a failure without touching the connection. */
  publishError(code: string, text: string): void;
  /** Takes back a failure that is still shown. */
  clearError(code: string): void;

  /** Overtakes everything that waits. The ticket is good until the next beginning. */
  begin(): Ticket;
  /** Good as long as this room is the one that counts, it isn't disconnected, and nothing new has begun. */
  ticket(room?: Room): Ticket;
  isLive(room?: Room): boolean;
  succeed(): VoiceResult;
}

export function createVoiceState(snapshot: Store<VoiceSessionSnapshot>): VoiceState {
  let beginnings = 0;
  const begun = (): Ticket => {
    const own = beginnings;
    return () => own === beginnings;
  };
  const publish = (change: Partial<VoiceSessionSnapshot>) => snapshot.update(current => ({ ...current, ...change }));

  const state: VoiceState = {
    room: undefined,
    intent: undefined,
    request: undefined,
    wishes: { muted: true, camera: false, cameraDevice: 'default' },
    counts: { reconnects: 0, joins: 0, failedJoins: 0, deviceErrors: 0 },
    getSnapshot: snapshot.getSnapshot,
    publish,
    publishError: (errorCode, error) => publish({ errorCode, error }),
    clearError(code) {
      if (snapshot.getSnapshot().errorCode === code) publish({ errorCode: null, error: null });
    },
    begin() {
      beginnings++;
      return begun();
    },
    ticket(room = state.room) {
      const isNewest = begun();
      return () => isNewest() && state.room === room && state.isLive(room);
    },
    isLive: (room = state.room) => room !== undefined && room.state !== ('disconnected' as Room['state']),
    succeed: () => ({ ok: true, data: snapshot.getSnapshot() }),
  };
  return state;
}

/** What overtaken operations answer. It shows nowhere. */
export const overtaken = (): ServiceFailure => failure('VOICE_ROOM_UNAVAILABLE', 'Voice reconnect was canceled.');
