import { isUuid } from '#core/values/isUuid.ts';

export const buildVoiceRoomName = (communityId: string, channelId: string): string =>
  `community:${communityId}:voice:${channelId}`;

const buildLiveBroadcastRoomName = (liveSessionId: string): string => `live-broadcast:${liveSessionId.toLowerCase()}`;

export const isLiveBroadcastRoomForSession = (roomName: string, liveSessionId: string | undefined): boolean =>
  isUuid(liveSessionId) && roomName === buildLiveBroadcastRoomName(liveSessionId);

export const buildGroupCallRoomName = (callId: string): string => `zuvan:group-call:${callId}`;

/** The backend names the rooms of direct calls. */
export const isDirectCallRoom = (roomName: string): boolean => roomName.startsWith('direct-call:');
