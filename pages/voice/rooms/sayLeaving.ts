import type { VoiceSessionSnapshot } from '../session/voiceSnapshot.ts';

/** What people read before they leave their room for another one, or for good. */
export const sayLeaving = ({ roomContext }: Pick<VoiceSessionSnapshot, 'roomContext'>) =>
  roomContext?.isBroadcasting ? 'room.wouldEndStream' : 'room.wouldLeave';
