import { isOneOf } from '#contract/exchanges/reader.ts';
import type { MeetingRoomMode } from './joinRequest.ts';

/** In the order of rank. Only the server decides who has which; a place in the community says nothing about it. */
const meetingRoles = ['host', 'cohost', 'speaker', 'participant', 'viewer', 'guest'] as const;
export type MeetingRole = (typeof meetingRoles)[number];

export const isMeetingRole = isOneOf(...meetingRoles);

export const ranksBelow = (role: MeetingRole, other: MeetingRole): boolean =>
  meetingRoles.indexOf(role) > meetingRoles.indexOf(other);

/** On a stage the others only listen. */
export const isOnStage = (role: MeetingRole): boolean => role === 'host' || role === 'cohost' || role === 'speaker';

/** Whoever only listens asks a host for the word. */
export const hasToAskToSpeak = (role: MeetingRole, mode: MeetingRoomMode | undefined): boolean =>
  mode === 'stage' ? !isOnStage(role) : role === 'viewer' || role === 'guest';

/** What somebody may do in a meeting. Screens ask this, never the role. */
export interface MeetingCapabilities {
  readonly canJoin: boolean;
  readonly canPublishAudio: boolean;
  readonly canPublishVideo: boolean;
  readonly canShareScreen: boolean;
  readonly canSendChat: boolean;
  readonly canReact: boolean;
  readonly canRaiseHand: boolean;
  readonly canInvite: boolean;
  readonly canAdmit: boolean;
  readonly canManageParticipants: boolean;
  readonly canManageRoles: boolean;
  readonly canLockRoom: boolean;
  readonly canEndRoom: boolean;
  readonly canStartCaptions: boolean;
  readonly canViewAttendance: boolean;
}

export const noCapabilities: MeetingCapabilities = {
  canJoin: false,
  canPublishAudio: false,
  canPublishVideo: false,
  canShareScreen: false,
  canSendChat: false,
  canReact: false,
  canRaiseHand: false,
  canInvite: false,
  canAdmit: false,
  canManageParticipants: false,
  canManageRoles: false,
  canLockRoom: false,
  canEndRoom: false,
  canStartCaptions: false,
  canViewAttendance: false,
};

const audience: MeetingCapabilities = {
  ...noCapabilities,
  canJoin: true,
  canSendChat: true,
  canReact: true,
  canRaiseHand: true,
};
const participant: MeetingCapabilities = { ...audience, canPublishAudio: true, canPublishVideo: true };
const speaker: MeetingCapabilities = { ...participant, canShareScreen: true };
const cohost: MeetingCapabilities = {
  ...speaker,
  canInvite: true,
  canAdmit: true,
  canManageParticipants: true,
  canLockRoom: true,
  canStartCaptions: true,
  canViewAttendance: true,
};
const host: MeetingCapabilities = { ...cohost, canManageRoles: true, canEndRoom: true };

const granted: Readonly<Record<MeetingRole, MeetingCapabilities>> = {
  host,
  cohost,
  speaker,
  participant,
  viewer: audience,
  guest: audience,
};

/** What a credential allows to be sent. It can only narrow what the role allows. */
export interface PublishRights {
  readonly canPublishAudio: boolean;
  readonly canPublishVideo: boolean;
  readonly canPublishScreen: boolean;
}

export function capabilitiesForRole(role: MeetingRole, rights?: PublishRights): MeetingCapabilities {
  const row = granted[role];
  if (!rights) return row;
  return {
    ...row,
    canPublishAudio: row.canPublishAudio && rights.canPublishAudio,
    canPublishVideo: row.canPublishVideo && rights.canPublishVideo,
    canShareScreen: row.canShareScreen && rights.canPublishScreen,
  };
}
