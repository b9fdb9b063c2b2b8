import { hasRoom } from '../rooms/isInRoom.ts';
import type { VoiceSessionSnapshot } from '../session/voiceSnapshot.ts';
import type { RoomRing } from './voiceCallInviteService.ts';

/** The voice room that the person is in. A call between two belongs to no community. */
export function ownRoom(voice: Pick<VoiceSessionSnapshot, 'status' | 'roomContext'>): RoomRing['room'] | undefined {
  const { roomContext } = voice;
  if (!hasRoom(voice) || !roomContext?.communityId || roomContext.isBroadcasting) return undefined;
  const { communityId, communityName = '', channelId, channelName = '' } = roomContext;
  return { kind: 'community', communityId, communityName, channelId, channelName };
}
