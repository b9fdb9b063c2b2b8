import type { Room } from 'livekit-client';

/**
 * One subject of a room, such as its cameras. It listens to the room by itself, so that nobody has to know all subjects.
 * When a room ends its listeners go with it.
 */
export interface RoomPart {
  /** Before the room connects. */
  follow?(room: Room): void;
  /** The room has just connected, and people learn of it when all parts are ready. Not called after a lost connection. */
  enter?(room: Room): void | Promise<void>;
  /** The room has ended or is about to: lets go of everything at once and waits for nothing. */
  release?(room: Room): void;
}
