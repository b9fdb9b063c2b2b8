import type { VoiceSession } from '../session/voiceSession.ts';
import type { VoiceParticipant } from '../session/voiceSnapshot.ts';
import { isInRoom } from './isInRoom.ts';

export interface OwnRoom {
  /** Empty for a call. */
  readonly communityId: string;
  readonly channelId: string;
  readonly participants: readonly VoiceParticipant[];
}

/** Tells when the person comes into a room or leaves it, and when others do so beside them. */
export function followOwnRoom(
  voice: Pick<VoiceSession, 'subscribe'>,
  onChange: (now: OwnRoom | undefined, before: OwnRoom | undefined) => void,
): () => void {
  let own: OwnRoom | undefined;
  return voice.subscribe(snapshot => {
    const { roomContext, participants } = snapshot;
    const before = own;
    if (!roomContext || !isInRoom(snapshot, roomContext.channelId)) own = undefined;
    // While a connection is replaced its room is empty.
    else if (participants.length) own = { ...roomContext, participants };
    if (nameVisit(own) !== nameVisit(before)) onChange(own, before);
  });
}

const nameVisit = (room: OwnRoom | undefined) =>
  room && [room.channelId, ...room.participants.map(({ identity }) => identity).sort()].join();
