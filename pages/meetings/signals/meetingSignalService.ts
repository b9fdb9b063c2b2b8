import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { isReactionKind, type MeetingReactionKind } from '#voice/signals/reactions.ts';
import type { MeetingSessionContext } from '../model/joinRequest.ts';
import type { MeetingHandQueueEntry, MeetingReaction } from '../model/meetingSessionSnapshot.ts';

type Meeting = Pick<MeetingSessionContext, 'roomId' | 'sessionId'>;

/** The first five are for people themselves, the others for those who look after the meeting. */
export type MeetingHandAction =
  'raise' | 'lower' | 'request_stage' | 'cancel_stage' | 'acknowledge' | 'approve_stage' | 'deny_stage';

/** More reactions than these, in milliseconds, are a drum roll and no answer. */
const burst = { most: 5, lasts: 2_000 };

const refusals = {
  tooMany: failure('RATE_LIMITED', 'Slow down before sending another reaction.'),
  react: failure('MEETING_REACTION_FAILED', 'Corvela could not send this meeting reaction.'),
  hands: failure('MEETING_HAND_QUEUE_FAILED', 'Corvela could not load the hand queue.'),
  hand: failure('MEETING_HAND_ACTION_FAILED', 'Corvela could not update the hand state.'),
};

/** Raised hands and reactions. Everybody sees the same, in the same order, as the backend keeps them. */
export function createMeetingSignalService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  let sentAt: readonly number[] = [];
  return {
    async sendReaction(
      { roomId, sessionId }: Meeting,
      kind: MeetingReactionKind,
    ): Promise<ServiceResult<MeetingReaction>> {
      sentAt = sentAt.filter(time => Date.now() - time < burst.lasts);
      if (sentAt.length === burst.most) return refusals.tooMany;
      sentAt = [...sentAt, Date.now()];
      return ask(
        getClient,
        client =>
          client.rpc('send_meeting_reaction', {
            target_room_id: roomId,
            target_session_id: sessionId,
            target_event_id: crypto.randomUUID(),
            target_kind: kind,
          }),
        refusals.react,
        readReaction,
      );
    },

    loadHandQueue: ({ roomId, sessionId }: Meeting): Promise<ServiceResult<readonly MeetingHandQueueEntry[]>> =>
      ask(
        getClient,
        client => client.rpc('get_meeting_hand_queue', { target_room_id: roomId, target_session_id: sessionId }),
        refusals.hands,
        readHands,
      ),

    applyHandAction: (participantId: string, action: MeetingHandAction): Promise<ServiceResult> =>
      ask(
        getClient,
        client =>
          client.rpc('update_meeting_hand_signal', { target_participant_id: participantId, target_action: action }),
        refusals.hand,
      ),
  };
}

export const meetingSignalService = createMeetingSignalService(serviceBackend);

/** In the order in which they were raised: an answer may have them in any other. */
export const readHands = (
  queue: { readonly entries: readonly (MeetingHandQueueEntry & { readonly handSequence: number })[] } | null,
): readonly MeetingHandQueueEntry[] | undefined =>
  queue?.entries.toSorted((one, other) => one.handSequence - other.handSequence);

/** Sending one may answer its fields by other names than the table has for them. */
export function readReaction(row: unknown): MeetingReaction | undefined {
  if (!isRecord(row)) return undefined;
  const { kind, eventId, senderIdentity } = row;
  const [id, identity] = [eventId ?? row.id, senderIdentity ?? row.user_id];
  return typeof id === 'string' && typeof identity === 'string' && isReactionKind(kind)
    ? { id, identity, kind }
    : undefined;
}
