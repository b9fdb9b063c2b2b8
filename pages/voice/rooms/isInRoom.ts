import type { VoiceSessionSnapshot, VoiceStatus } from '../session/voiceSnapshot.ts';

type Way = Pick<VoiceSessionSnapshot, 'status' | 'roomContext'>;

/** Whether the person is in a channel's room, also while a lost connection is being found again. */
export const isInRoom = ({ status, roomContext }: Way, channelId: string): boolean =>
  isOf(roomContext, channelId) && (status === 'connected' || status === 'reconnecting');

export const isEnteringRoom = ({ status, roomContext }: Way, channelId: string): boolean =>
  isOf(roomContext, channelId) && (status === 'requesting_token' || status === 'connecting');

const isOf = (room: Way['roomContext'], channelId: string): boolean =>
  room?.channelId === channelId && !room.isBroadcasting;

const onTheWay: readonly VoiceStatus[] = ['requesting_token', 'connecting', 'connected', 'reconnecting'];

/** In any room, or on the way in. Whom a room has refused is in none, though the session still names it. */
export const hasRoom = ({ status }: Pick<Way, 'status'>): boolean => onTheWay.includes(status);
