import type { Room, RoomOptions } from 'livekit-client';

/** The client of the media server is larger than all rooms together, so it comes with the first connection. */
export interface LiveKitRuntime {
  createRoom(options: RoomOptions): Room;
}

/** How long the client waits before each new attempt to come back by itself. It spreads them, so that not all come at once. */
const returnDelays = [0, 300, 750, 1500, 3000, 5000, 8000, 12_000, 20_000, 30_000];

export async function loadLiveKitRuntime(): Promise<LiveKitRuntime> {
  const { DefaultReconnectPolicy, Room, setLogLevel } = await import('livekit-client');
  setLogLevel('warn');
  return { createRoom: options => new Room({ reconnectPolicy: new DefaultReconnectPolicy(returnDelays), ...options }) };
}
