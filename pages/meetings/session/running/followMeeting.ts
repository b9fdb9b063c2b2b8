import type { RealtimeChannel } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { createRefresh } from '#core/realtime/createRefresh.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure } from '#core/values/serviceResult.ts';
import { createMeetingInviteService } from '../../invitations/meetingInviteService.ts';
import type { MeetingSessionContext } from '../../model/joinRequest.ts';
import type { MeetingHandQueueEntry, MeetingReaction } from '../../model/meetingSessionSnapshot.ts';
import { createMeetingSignalService, readReaction } from '../../signals/meetingSignalService.ts';
import type { MeetingParticipantRecord } from './mergeParticipants.ts';

interface Listeners {
  onPeople(records: readonly MeetingParticipantRecord[]): void;
  onHands(hands: readonly MeetingHandQueueEntry[]): void;
  onReaction(reaction: MeetingReaction): void;
  onRoom(room: { readonly isLocked?: boolean; readonly isPlanned?: boolean }): void;
  /** Only they have something to do with what is planned next. */
  mayCancel(): boolean;
  /** Its room was removed, and those inside have moved to another one. */
  onMoved(roomId: string): void;
  /** The backend says that the meeting is over. */
  onOver(): void;
}

const unread = failure('MEETING_PARTICIPANT_SNAPSHOT_FAILED', 'Corvela could not reconcile meeting participants.');
const unreadControl = failure('MEETING_HOST_CONTROL_FAILED', 'Whether a meeting is locked could not be read.');
/** Between two readings: in a large meeting something changes all the time. */
const pause = 250;
/** Until what couldn't be read is asked for again: nobody tells of it as long as nothing changes. */
const retryPause = 10_000;
/** Guests from outside hear of no change to the room, not even that the meeting goes on in another one. */
const longestSilence = 60_000;

interface ParticipantRow
  extends Omit<
    MeetingParticipantRecord,
    'identity' | 'role' | 'communityRole' | 'screenShareAllowed' | 'isReconnecting'
  > {
  readonly providerIdentity: string;
  readonly meetingRole: MeetingParticipantRecord['role'];
  readonly communityRole?: { readonly id: string; readonly name: string } | null | undefined;
  readonly capabilities?: { readonly canShareScreen?: boolean } | null;
  readonly providerPresence?: string;
}

export const toRecord = ({
  providerIdentity,
  meetingRole,
  communityRole,
  capabilities,
  providerPresence,
  ...person
}: ParticipantRow): MeetingParticipantRecord => ({
  ...person,
  identity: providerIdentity,
  role: meetingRole,
  communityRole: communityRole?.name || null,
  // Only where a host has said so is it forbidden.
  screenShareAllowed: capabilities?.canShareScreen !== false,
  isReconnecting: providerPresence === 'reconnecting',
});

/** Procedures name the fields in their own way or like the columns of the table. */
export function readControl(reply: unknown) {
  if (!isRecord(reply)) return undefined;
  const room = reply.roomStatus ?? reply.room_status;
  const session = reply.sessionStatus ?? reply.session_status;
  return {
    roomId: String(reply.roomId ?? reply.room_id ?? ''),
    isLocked: reply.locked === true || room === 'locked',
    isScheduled: room === 'scheduled',
    // What became of the meetings before this one says nothing of it.
    isOver: session === 'ended' || (session !== 'live' && (room === 'ended' || room === 'cancelled')),
  };
}

/** Everything that the backend knows of a running meeting, read anew whenever the connection was away. */
export function followMeeting(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  { roomId, sessionId }: MeetingSessionContext,
  { onPeople, onHands, onReaction, onRoom, mayCancel, onMoved, onOver }: Listeners,
): () => void {
  const client = getClient();
  if (!client) return () => {};
  const signals = createMeetingSignalService({ getClient });
  const invites = createMeetingInviteService({ getClient });
  const target = { target_room_id: roomId, target_session_id: sessionId };
  let isOver = false;
  let hadToCancel = false;
  const timers = new Map<() => Promise<void>, ReturnType<typeof setTimeout>>();
  const readLater = (read: () => Promise<void>, delay = retryPause) => {
    clearTimeout(timers.get(read));
    if (!isOver) timers.set(read, setTimeout(read, delay));
  };

  const readPeople = createRefresh(async () => {
    const answer = await ask(
      getClient,
      one => one.rpc('get_meeting_participant_snapshot', target),
      unread,
      (snapshot: { participants: readonly ParticipantRow[] } | null) => snapshot?.participants.map(toRecord),
    );
    if (!answer.ok) return readLater(readPeople);
    if (isOver) return;
    onPeople(answer.data);
    // Whoever has become the host meanwhile asks for what the others didn't need.
    if (mayCancel() && !hadToCancel) void readRoom();
  }, pause);
  const readHands = createRefresh(async () => {
    const answer = await signals.loadHandQueue({ roomId, sessionId });
    if (!answer.ok) return readLater(readHands);
    if (!isOver) onHands(answer.data);
  }, pause);
  const readRoom = createRefresh(async () => {
    const control = await ask(
      getClient,
      one => one.rpc('get_meeting_host_control_state', target),
      unreadControl,
      readControl,
    );
    if (!control.ok) {
      // Whoever may not know isn't asked again and again.
      if (['NETWORK', unreadControl.error.code].includes(control.error.code)) readLater(readRoom);
      return;
    }
    if (isOver) return;
    const { isLocked, isScheduled, roomId: current } = control.data;
    if (control.data.isOver) return onOver();
    if (current && current !== roomId) return onMoved(current);
    hadToCancel = mayCancel();
    if (!hadToCancel) {
      readLater(readRoom, longestSilence);
      return onRoom({ isLocked, isPlanned: isScheduled });
    }
    onRoom({ isLocked });
    // Only the preview tells the plan. After the end it would open the next meeting, so it isn't asked then.
    const preview = await invites.getJoinPreview(roomId);
    if (isOver) return;
    const plan = preview.ok && preview.data.canJoin ? preview.data : undefined;
    onRoom({ isPlanned: plan ? Date.parse(plan.scheduledFor ?? '') > serverClock.now() : isScheduled });
  }, pause);

  function listen(channel: RealtimeChannel) {
    const changes = (table: string, filter = `session_id=eq.${sessionId}`) =>
      ({ event: '*', schema: 'public', table, filter }) as const;
    channel
      .on('postgres_changes', changes('meeting_session_participants'), readPeople)
      // Besides the hands a backend may keep there who has dropped out, and who may show a screen.
      .on('postgres_changes', changes('meeting_participant_runtime_state'), () => {
        void readHands();
        void readPeople();
      })
      .on('postgres_changes', changes('meeting_rooms', `id=eq.${roomId}`), readRoom)
      .on('postgres_changes', changes('meeting_sessions', `id=eq.${sessionId}`), readRoom)
      .on('postgres_changes', changes('meeting_reaction_signals'), ({ eventType, new: row }) => {
        const reaction = eventType === 'INSERT' ? readReaction(row) : undefined;
        if (reaction) onReaction(reaction);
      });
  }
  const stop = uniqueRealtimeSubscription(client, 'meeting', sessionId, listen, {
    onJoined: () => {
      void readPeople();
      void readHands();
      void readRoom();
    },
  });
  // News may take seconds to begin, in which people already raise their hands and mute each other.
  void readPeople();
  return () => {
    isOver = true;
    for (const timer of timers.values()) clearTimeout(timer);
    stop();
  };
}
