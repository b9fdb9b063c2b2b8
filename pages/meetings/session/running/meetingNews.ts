import { serverClock } from '#core/backend/serverClock.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import type { MeetingSessionContext } from '../../model/joinRequest.ts';
import type { MeetingHandQueueEntry, MeetingReaction } from '../../model/meetingSessionSnapshot.ts';
import type { MeetingWaitingEntry } from '../../model/meetingWaitingEntry.ts';
import { followMeeting } from './followMeeting.ts';
import { followRequest } from './followRequest.ts';
import type { MeetingState } from './meetingState.ts';
import type { MeetingParticipantRecord } from './mergeParticipants.ts';

interface Needs extends Pick<ServiceBackend, 'getClient'> {
  readonly state: MeetingState;
  onPeople(): void;
  /** Those that are raised have changed. */
  onHands(before: readonly MeetingHandQueueEntry[]): void;
  onAdmitted(): void;
  /** The backend says that the meeting is over. */
  onOver(): void;
}

export interface MeetingNews {
  /** Whom the backend knows in the meeting. */
  readonly records: readonly MeetingParticipantRecord[];
  /** Hears of a meeting until `stop`, also while the connection to its room comes and goes. */
  follow(context: MeetingSessionContext): void;
  /** Hears what a host says to the person's request to come in. */
  followRequest(context: MeetingSessionContext, entryId: string): void;
  /** For some seconds, and once: of people's own reactions the backend tells as well. */
  showReaction(reaction: MeetingReaction): void;
  stop(): void;
}

/** Whoever hears later that they were let in had shut their laptop, and may be inside from another computer by now. */
const longestAbsence = 90_000;
/**
 * Whoever finds their request already made has asked from another computer before, which is let in as well. Clocks may be
 * half a minute off.
 */
const askingTakes = 30_000;
/** Who comes last stays: by then the other computer is inside. */
const otherArrivalTakes = 3000;
const reactionMs = 5000;
const mostReactions = 100;
/** Of one person within this time: what else comes from them covers the others. */
const burst = { most: 8, lasts: 2_000 };

/** Brings what the backend tells of a meeting into its state. */
export function createMeetingNews({ getClient, state, onPeople, onHands, onAdmitted, onOver }: Needs): MeetingNews {
  let records: readonly MeetingParticipantRecord[] = [];
  let followed: MeetingSessionContext | undefined;
  let stopFollowing = () => {};
  let shown: readonly (Pick<MeetingReaction, 'id' | 'identity'> & { readonly at: number })[] = [];

  function stop() {
    stopFollowing();
    stopFollowing = () => {};
    followed = undefined;
    records = [];
  }
  function showReaction(reaction: MeetingReaction) {
    const { id, identity } = reaction;
    const at = Date.now();
    shown = shown.filter(one => at - one.at < reactionMs);
    const recent = shown.filter(one => one.identity === identity && at - one.at < burst.lasts);
    if (shown.some(one => one.id === id) || recent.length === burst.most) return;
    shown = [...shown, { id, identity, at }];
    const others = () => state.getSnapshot().reactions.filter(({ id }) => id !== reaction.id);
    state.publish({ reactions: [...others(), reaction].slice(-mostReactions) });
    setTimeout(() => state.publish({ reactions: others() }), reactionMs);
  }

  function follow(context: MeetingSessionContext): void {
    if (followed === context) return;
    stop();
    followed = context;
    stopFollowing = followMeeting({ getClient }, context, {
      onPeople(people) {
        records = people;
        onPeople();
      },
      onHands(hands) {
        const { hands: before } = state.getSnapshot();
        state.publish({ hands });
        onHands(before);
      },
      onReaction: showReaction,
      onRoom: state.publish,
      mayCancel: () => state.getSnapshot().capabilities.canEndRoom,
      onMoved(roomId) {
        const known = records;
        const moved = { ...context, roomId };
        // Whoever comes now stands at another door.
        state.publish({ context: moved });
        follow(moved);
        records = known;
      },
      onOver,
    });
  }

  return {
    get records() {
      return records;
    },
    stop,
    showReaction,
    follow,
    followRequest(context, entryId) {
      stop();
      const askedAt = serverClock.now();
      const isCurrent = state.ticket();
      function end() {
        stop();
        state.fail({ code: 'MEETING_ENDED', recoverable: false, providerCode: 'MEETING_ENDED' });
      }
      function hear({ id, status, decisionNote, requestedAt, resolvedAt }: MeetingWaitingEntry) {
        if (id !== entryId || state.getSnapshot().waitingEntry?.status === status) return;
        state.publish({ waitingEntry: { id, status } });
        const refused = { code: 'MEETING_ADMISSION_DENIED', ...(decisionNote && { note: decisionNote }) };
        if (status === 'denied') state.fail({ ...refused, recoverable: false, providerCode: 'host_denied' });
        if (status === 'expired') state.fail({ ...refused, recoverable: true, providerCode: 'expired' });
        if (status !== 'admitted') return;
        const wasAsleep = serverClock.now() - Date.parse(resolvedAt) > longestAbsence;
        const isSecond = askedAt - Date.parse(requestedAt) > askingTakes;
        if (!wasAsleep && isSecond) return void setTimeout(() => isCurrent() && onAdmitted(), otherArrivalTakes);
        if (!wasAsleep) return onAdmitted();
        stop();
        state.end({ code: 'MEETING_LEFT_ASLEEP', recoverable: true, providerCode: 'VOICE_CLOSED' });
      }
      stopFollowing = followRequest({ getClient }, context, entryId, hear, end);
    },
  };
}
