import type { VoiceCallRoom } from './callInvitations.ts';

/** Where a call leads. Between two there is nothing to say but `direct`. */
export function describeCallRoom(room: VoiceCallRoom, direct: string): string {
  if (room.kind === 'community') return `${room.communityName} · ${room.channelName}`;
  return room.kind === 'group' ? room.groupName : direct;
}
