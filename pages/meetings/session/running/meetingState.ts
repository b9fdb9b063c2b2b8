import type { Store } from '#core/state/store.ts';
import { failure, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { MeetingMedia, MeetingSessionContext } from '../../model/joinRequest.ts';
import { idleMeeting, type MeetingError, type MeetingSessionSnapshot } from '../../model/meetingSessionSnapshot.ts';
import { type MeetingPhase, mayFollow } from '../../model/phases.ts';

export type MeetingAnswer = ServiceResult<MeetingSessionSnapshot>;

/** What the parts of a running meeting share. Nothing else changes the snapshot. */
export interface MeetingState {
  /** At the media server. Undefined before the first connection and after the end. */
  roomName: string | undefined;
  /** With which camera people want to be seen. */
  cameraDeviceId: string | undefined;
  /** Of all meetings since the person signed in. */
  readonly history: { reconnects: number; joinMs?: number; failure?: string };
  getSnapshot(): MeetingSessionSnapshot;
  publish(change: Partial<MeetingSessionSnapshot>): void;
  /** Changes nothing, and answers false, where that phase can't follow. */
  move(phase: MeetingPhase, change?: Partial<MeetingSessionSnapshot>): boolean;
  /** Another meeting, or the same one anew. */
  begin(context: MeetingSessionContext, media: MeetingMedia): void;
  /** Asked after every wait: false once the meeting was left, or another one has begun. */
  ticket(): () => boolean;
  /** For the person: the others may go on. */
  end(error: MeetingError | null): void;
  succeed(): MeetingAnswer;
  fail(error: MeetingError): ServiceFailure;
}

export function createMeetingState(snapshot: Store<MeetingSessionSnapshot>): MeetingState {
  const { getSnapshot } = snapshot;
  const publish = (change: Partial<MeetingSessionSnapshot>) => snapshot.update(current => ({ ...current, ...change }));
  const state: MeetingState = {
    roomName: undefined,
    cameraDeviceId: undefined,
    history: { reconnects: 0 },
    getSnapshot,
    publish,
    move(phase, change) {
      const isAllowed = mayFollow(getSnapshot().phase, phase);
      if (isAllowed) publish({ ...change, phase });
      return isAllowed;
    },
    begin(context, { muted, cameraEnabled, cameraDeviceId }) {
      state.roomName = undefined;
      state.cameraDeviceId = cameraDeviceId;
      const generation = getSnapshot().generation + 1;
      snapshot.set({ ...idleMeeting, generation, phase: 'prejoin', context, muted, cameraEnabled });
    },
    ticket() {
      const { generation } = getSnapshot();
      return () => getSnapshot().generation === generation && getSnapshot().phase !== 'ended';
    },
    end(error) {
      state.roomName = undefined;
      const { muted, cameraEnabled, ...nothing } = idleMeeting;
      const { generation, context, role, capabilities } = getSnapshot();
      state.move('ended', { ...nothing, generation, context, role, capabilities, error });
    },
    succeed: () => ({ ok: true, data: getSnapshot() }),
    fail(error) {
      state.history.failure = error.code;
      state.move('failed', { error, insideSince: null });
      return failure(error.providerCode ?? error.code);
    },
  };
  return state;
}

/** What overtaken operations answer. It shows nowhere. */
export const overtaken = (): ServiceFailure =>
  failure('MEETING_STALE_OPERATION', 'A newer meeting action replaced this request.');
