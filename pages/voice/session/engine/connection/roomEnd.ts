import type { Room } from 'livekit-client';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceState } from '../state.ts';

/** A device that never answers must not keep people from the next room. */
const longestWait = 5000;

export interface RoomEnd {
  /** Nothing is captured and nothing shown of the room when this returns. */
  release(room: Room): void;
  /** Releases the room and says goodbye to it. */
  teardownRoom(room: Room): Promise<void>;
}

interface Needs {
  readonly state: VoiceState;
  readonly parts: readonly RoomPart[];
  /** Resolves when the microphone is free for the next room. */
  freeMicrophone(): Promise<unknown>;
}

export function createRoomEnd({ state, parts, freeMicrophone }: Needs): RoomEnd {
  function release(room: Room) {
    room.removeAllListeners();
    for (const { track } of room.localParticipant.trackPublications.values()) track?.stop();
    if (state.room !== room) return;
    for (const part of parts) part.release?.(room);
    state.room = undefined;
    state.intent = undefined;
  }
  return {
    release,
    async teardownRoom(room) {
      // By now the microphone may be open for the next room.
      const isCurrent = state.room === room;
      release(room);
      await Promise.race([
        Promise.all([isCurrent && freeMicrophone(), room.disconnect(true)]).catch(() => undefined),
        new Promise(done => setTimeout(done, longestWait)),
      ]);
    },
  };
}
