import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, int, now, oneOf, type Row, table, time, uuid } from '../../core/schema.ts';
import { profiles } from '../people/profiles.ts';
import { requireInside } from './inside.ts';
import { isInside, type MeetingParticipant, meeting_session_participants } from './participants.ts';
import { isManagerRole } from './rights.ts';

const stageRequest = oneOf('none', 'requested', 'approved', 'denied', 'cancelled');

/** Raised hands, and who asks to come to the stage. */
export const meeting_participant_runtime_state = table(
  {
    participant_id: uuid.pk.refs('meeting_session_participants', 'cascade'),
    session_id: uuid.refs('meeting_sessions', 'cascade'),
    hand_raised: bool.default(false),
    hand_raised_at: time.null,
    hand_sequence: int.default(0),
    acknowledged_by_user_id: uuid.null,
    acknowledged_at: time.null,
    stage_request_status: stageRequest.default('none'),
    stage_requested_at: time.null,
    stage_resolved_at: time.null,
    stage_resolved_by_user_id: uuid.null,
    server_version: int.default(1),
    updated_at: now,
  },
  { read: (hand, who, db) => isInside(db, hand.session_id, who.uid) },
);
type Hand = Row<typeof meeting_participant_runtime_state>;

function change(db: Database, { id, session_id }: MeetingParticipant, changes: Partial<Hand>): Hand {
  const { server_version = 0 } = db(meeting_participant_runtime_state).get(id) ?? {};
  return db(meeting_participant_runtime_state).upsert({
    participant_id: id,
    session_id,
    server_version: server_version + 1,
    updated_at: currentTime(),
    ...changes,
  });
}

const lowered = { hand_raised: false, hand_raised_at: null, acknowledged_by_user_id: null, acknowledged_at: null };

const resolveRequest = (by: string, stage_request_status: 'approved' | 'denied') => ({
  ...lowered,
  stage_request_status,
  stage_resolved_at: currentTime(),
  stage_resolved_by_user_id: by,
});

/** Nobody has to ask any more for what a host has just decided, nor with a hand raised after they left. */
export function settleHand(db: Database, person: MeetingParticipant, by?: string, isOnStage = false): void {
  const hand = db(meeting_participant_runtime_state).get(person.id);
  if (hand?.stage_request_status === 'requested' && by) {
    change(db, person, resolveRequest(by, isOnStage ? 'approved' : 'denied'));
  } else if (hand?.hand_raised) change(db, person, lowered);
}

/** A raised hand is only seen while its owner is there. */
export function announceHand(db: Database, person: MeetingParticipant): void {
  if (db(meeting_participant_runtime_state).get(person.id)?.hand_raised) change(db, person, {});
}

const isAway = (db: Database, { participant_id }: Hand) =>
  ['left', 'removed'].includes(db(meeting_session_participants).need(participant_id).provider_presence);

/** Whoever raised first comes first, also if they raise it once more. */
function raise(db: Database, person: MeetingParticipant): Partial<Hand> {
  const hands = db(meeting_participant_runtime_state).where({ session_id: person.session_id });
  if (hands.some(hand => hand.participant_id === person.id && hand.hand_raised)) return {};
  const hand_sequence = Math.max(0, ...hands.map(hand => hand.hand_sequence)) + 1;
  return { ...lowered, hand_raised: true, hand_raised_at: currentTime(), hand_sequence };
}

function describe(db: Database, hand: Hand) {
  const { user_id: userId, meeting_role: meetingRole } = db(meeting_session_participants).need(hand.participant_id);
  return {
    participantId: hand.participant_id,
    userId,
    displayName: db(profiles).need(userId).display_name,
    meetingRole,
    handRaised: hand.hand_raised,
    handRaisedAt: hand.hand_raised_at,
    handSequence: hand.hand_sequence,
    acknowledgedByUserId: hand.acknowledged_by_user_id,
    acknowledgedAt: hand.acknowledged_at,
    stageRequestStatus: hand.stage_request_status,
    stageRequestedAt: hand.stage_requested_at,
    stageResolvedAt: hand.stage_resolved_at,
    stageResolvedByUserId: hand.stage_resolved_by_user_id,
    serverVersion: hand.server_version,
    updatedAt: hand.updated_at,
  };
}

export const get_meeting_hand_queue = rpc(
  { target_room_id: uuid, target_session_id: uuid },
  ({ db, me }, { target_room_id: roomId, target_session_id }) => {
    const { session } = requireInside(db, roomId, target_session_id, me);
    const hands = db(meeting_participant_runtime_state).where({ session_id: session.id });
    const seen = hands.filter(hand => !isAway(db, hand));
    const entries = seen.sort((one, other) => one.hand_sequence - other.hand_sequence).map(hand => describe(db, hand));
    return { schemaVersion: 1, roomId, sessionId: session.id, generatedAt: currentTime(), entries };
  },
);

const ownActions = ['raise', 'lower', 'request_stage', 'cancel_stage'];
const actions = oneOf('raise', 'lower', 'acknowledge', 'request_stage', 'deny_stage', 'cancel_stage');

export const update_meeting_hand_signal = rpc(
  { target_participant_id: uuid, target_action: actions },
  ({ db, me }, { target_participant_id, target_action: action }) => {
    const person = db(meeting_session_participants).get(target_participant_id) ?? fail('MEETING_PARTICIPANT_NOT_FOUND');
    const { own, room } = requireInside(db, person.room_id, person.session_id, me);
    // Those who look after the meeting may also lower a hand that was forgotten.
    const isAllowed = own.id === person.id && ownActions.includes(action);
    const isManaging = isManagerRole(own.meeting_role) && !['raise', 'request_stage', 'cancel_stage'].includes(action);
    if (!isAllowed && !isManaging) fail('MEETING_FORBIDDEN', '42501');
    if (action === 'raise' && room.capabilities.canRaiseHand === false) fail('MEETING_FORBIDDEN', '42501');
    const time = currentTime();
    const seen = { acknowledged_by_user_id: me, acknowledged_at: time };
    const changes: Record<typeof action, () => Partial<Hand>> = {
      raise: () => raise(db, person),
      lower: () => lowered,
      acknowledge: () => seen,
      request_stage: () => ({
        ...raise(db, person),
        stage_request_status: 'requested',
        stage_requested_at: time,
        stage_resolved_at: null,
      }),
      deny_stage: () => resolveRequest(me, 'denied'),
      cancel_stage: () => ({ ...lowered, stage_request_status: 'cancelled' }),
    };
    return describe(db, change(db, person, changes[action]()));
  },
);
