import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ReactionKind } from '#voice/signals/reactions.ts';
import type { MeetingJoinRequest } from '../model/joinRequest.ts';
import type { MeetingSnapshot } from '../model/meetingSnapshot.ts';

type Answer = Promise<ServiceResult<MeetingSnapshot>>;

/** The way into a meeting and out of it. There is one at a time, and it takes the place of any voice room or call. */
export interface MeetingEntrance {
  /** Makes this the person's meeting, in phase "prejoin". Whatever room they were in is left. */
  prepare(request: MeetingJoinRequest): Promise<void>;
  /** Goes in, or into the waiting room: that is no failure. Whoever is admitted there comes in by themselves. */
  join(request: MeetingJoinRequest): Answer;
  /** After a failure, with microphone and camera as they were. */
  retry(): Answer;
  cancelWaitingRequest(): Answer;
  /** Nobody hears or sees the person any more before this waits for anything. */
  leave(): Promise<void>;
}

/** What people do inside. Each answers whether it came to that. */
export interface MeetingControls {
  setMuted(muted: boolean): Promise<boolean>;
  setDeafened(deafened: boolean): boolean;
  setCameraEnabled(enabled: boolean, deviceId?: string): Promise<boolean>;
  startScreenShare(sourceId: string, label?: string): Promise<ServiceResult>;
  stopScreenShare(): Promise<boolean>;
  sendReaction(kind: ReactionKind): Promise<ServiceResult>;
}

export interface MeetingService extends MeetingEntrance, MeetingControls {}
