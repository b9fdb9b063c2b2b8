import type { Room, RoomOptions } from 'livekit-client';

/** The client of the media server is larger than all rooms together, so it comes with the first connection. */
export interface LiveKitRuntime {
  createRoom(options: RoomOptions): Room;
}

/**
 * How long the client waits before each new attempt to come back by itself. It spreads them, so that not all come at once.
 * Nobody waits much longer than the media server is away, and after some 80 seconds they are offered to try themselves.
 */
const returnDelays = [0, 300, 750, 1500, 3000, ...Array<number>(15).fill(5000)];

export async function loadLiveKitRuntime(): Promise<LiveKitRuntime> {
  const { DefaultReconnectPolicy, Room, setLogLevel } = await import('livekit-client');
  setLogLevel('warn');
  return { createRoom: options => new Room({ reconnectPolicy: new DefaultReconnectPolicy(returnDelays), ...options }) };
}
