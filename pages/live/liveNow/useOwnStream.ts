import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { isLiveBroadcastRoomForSession } from '#voice/credentials/roomNames.ts';
import { useStreamsOf } from '../shares/useStreamsOf.ts';

/** Where the person steers the stream that they show right now, from whatever computer. */
export function useOwnStream(): PlaceOf<'live'> | undefined {
  const { userId } = useShell();
  const [own] = useStreamsOf({ broadcaster_user_id: userId }).shares;
  if (!own) return undefined;
  const { id, livekitRoomName } = own;
  const detail = isLiveBroadcastRoomForSession(livekitRoomName, id) ? 'studioSessionId' : 'liveSessionId';
  return { view: 'live', [detail]: id };
}
