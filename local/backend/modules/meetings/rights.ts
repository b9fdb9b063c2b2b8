import type { MeetingParticipant } from './participants.ts';
import type { MeetingRoom } from './rooms.ts';

const ranks = { host: 6, cohost: 5, speaker: 4, participant: 3, viewer: 2, guest: 1 };

export const isAbove = (one: MeetingParticipant, other: MeetingParticipant): boolean =>
  ranks[one.meeting_role] > ranks[other.meeting_role];

export const isManagerRole = (role: MeetingParticipant['meeting_role']): boolean => ranks[role] >= ranks.cohost;

/** Who may be heard and seen, and show a screen: what the role allows and the room doesn't forbid. */
export function rightsOf({ capabilities }: MeetingRoom, { meeting_role, screen_share_allowed }: MeetingParticipant) {
  const isAtLeast = (role: keyof typeof ranks) => ranks[meeting_role] >= ranks[role];
  const allows = (capability: string) => capabilities[capability] !== false;
  return {
    // A room where people only listen still has those who speak.
    canPublishAudio: isAtLeast('speaker') || (isAtLeast('participant') && allows('canPublishAudio')),
    canPublishVideo: isAtLeast('participant') && allows('canPublishVideo'),
    canPublishScreen: isAtLeast('speaker') && allows('canShareScreen') && screen_share_allowed,
  };
}
