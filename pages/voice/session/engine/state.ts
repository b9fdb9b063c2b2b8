import type { Room } from 'livekit-client';
import type { Store } from '#core/state/store.ts';
import { failure, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { VoiceCredential, VoiceIntent, VoiceJoinRequest } from '../voiceRequests.ts';
import type { VoiceRoomContext, VoiceSessionSnapshot } from '../voiceSnapshot.ts';

export type VoiceResult = ServiceResult<VoiceSessionSnapshot>;

/** Asked after every wait: false once something newer has taken the place of what took the ticket. */
export type Ticket = () => boolean;

/** Where people are or want to be, and how they get there again. */
export interface WayIn {
  /** The same for requests that lead to the same. */
  readonly key: string;
  readonly context: VoiceRoomContext;
  /** Undefined for rooms that were entered with a ready credential. */
  readonly request?: VoiceJoinRequest;
  /** Asks for a fresh credential. Without it there is no way back. */
  renew?: (() => Promise<ServiceResult<VoiceCredential>>) | undefined;
}

/**
 * What all parts of the engine share. It knows none of them. Nothing but `publish` changes the snapshot.
 *
 * The snapshot tells what is; the wishes tell what the person wants. They differ while a room connects, and when a
 * device fails: a microphone that comes back then speaks again only for those who had not muted it.
 */
export interface VoiceState {
  /** The one room that counts, from before it connects until it ends. */
  room: Room | undefined;
  way: WayIn | undefined;
  /** What the credential of the room was issued for. */
  intent: VoiceIntent | undefined;
  /** Somebody is on the way into a room: what they wish until they are there is how it begins. */
  isEntering: boolean;
  readonly wishes: { muted: boolean; camera: boolean; cameraDevice: string };
  /** Whether they want to be muted in the next room, while they are still in another one as they were. */
  mutedNext: boolean | undefined;
  readonly counts: { reconnects: number; joins: number; failedJoins: number; deviceErrors: number };

  getSnapshot(): VoiceSessionSnapshot;
  publish(change: Partial<VoiceSessionSnapshot>): void;
  /** Takes back a failure that is still shown. */
  clearError(code: string): void;
  /** Before another try at what has failed: if it fails again, people are told again. Until then the failure holds. */
  awaitNews(code: string): void;

  /** Nobody hears them in another room any more: what they want of the next one holds. */
  arrive(): void;
  /** Overtakes everything that waits. The signal tells when this is overtaken itself. */
  begin(): AbortSignal;
  /** Good as long as this room is the one that counts and isn't disconnected. */
  ticket(room?: Room): Ticket;
  isLive(room?: Room): boolean;
  succeed(): VoiceResult;
}

export function createVoiceState(snapshot: Store<VoiceSessionSnapshot>): VoiceState {
  let latest = new AbortController();
  const publish = (change: Partial<VoiceSessionSnapshot>) => snapshot.update(current => ({ ...current, ...change }));

  const state: VoiceState = {
    room: undefined,
    way: undefined,
    intent: undefined,
    isEntering: false,
    wishes: { muted: true, camera: false, cameraDevice: 'default' },
    mutedNext: undefined,
    counts: { reconnects: 0, joins: 0, failedJoins: 0, deviceErrors: 0 },
    getSnapshot: snapshot.getSnapshot,
    publish,
    clearError(code) {
      if (snapshot.getSnapshot().errorCode === code) publish({ errorCode: null, error: null });
    },
    awaitNews(code) {
      if (snapshot.getSnapshot().errorCode === code) publish({ error: null });
    },
    arrive() {
      const { mutedNext: muted } = state;
      if (muted === undefined) return;
      state.mutedNext = undefined;
      state.wishes.muted = muted;
      publish({ muted });
    },
    begin() {
      latest.abort();
      latest = new AbortController();
      return latest.signal;
    },
    ticket:
      (room = state.room) =>
      () =>
        state.room === room && state.isLive(room),
    isLive: (room = state.room) => room !== undefined && `${room.state}` !== 'disconnected',
    succeed: () => ({ ok: true, data: snapshot.getSnapshot() }),
  };
  return state;
}

/** What overtaken operations answer. It shows nowhere. */
export const overtaken = (): ServiceFailure => failure('VOICE_ROOM_UNAVAILABLE', 'Voice reconnect was canceled.');
