export type MeetingRoomMode = 'meeting' | 'voice' | 'stage';

/** Which meeting it is, and where it belongs. */
export interface MeetingSessionContext {
  readonly roomId: string;
  readonly sessionId: string;
  readonly communityId: string;
  readonly communityName: string;
  /** The room's own channel; empty for rooms that have none. */
  readonly channelId: string;
  readonly roomTitle: string;
  readonly roomMode: MeetingRoomMode;
}

/** How somebody wants to arrive. Muted and unseen unless they chose otherwise. */
export interface MeetingMedia {
  readonly muted: boolean;
  readonly cameraEnabled: boolean;
  readonly cameraDeviceId?: string;
}

export interface MeetingJoinRequest extends MeetingSessionContext, Partial<MeetingMedia> {}
