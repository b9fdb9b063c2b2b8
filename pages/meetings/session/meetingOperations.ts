import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { MeetingReactionKind } from '#voice/signals/reactions.ts';
import type { MeetingJoinRequest } from '../model/joinRequest.ts';
import type { MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';

type Answer = Promise<ServiceResult<MeetingSessionSnapshot>>;

/** The way into a meeting and out of it. What people do with microphone and camera inside is up to `roomControls`. */
export interface MeetingService {
  /** Makes this the person's meeting, in phase "prejoin". Another meeting is left; a voice room only when they join. */
  prepare(request: MeetingJoinRequest): Promise<void>;
  /** Goes in, or into the waiting room: that is no failure. Whoever is admitted there comes in by themselves. */
  join(request: MeetingJoinRequest): Answer;
  /** After a failure, with microphone and camera as they were. */
  retry(): Answer;
  /** Nobody hears or sees the person any more before this waits for anything, also whom a host lets in at that moment. */
  leave(): Promise<void>;
  /** A meeting has one place for a shared screen. `start` shows it as soon as the place is free. */
  shareScreen(start: () => Promise<ServiceResult>): Promise<ServiceResult>;
  sendReaction(kind: MeetingReactionKind): Promise<ServiceResult>;
}
