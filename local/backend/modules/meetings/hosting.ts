import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, oneOf, text, uuid } from '../../core/schema.ts';
import { changeParticipant, requireBelow, requireInside } from './inside.ts';
import { roleOfMember } from './participants.ts';
import { isManagerRole } from './rights.ts';
import { meeting_rooms } from './rooms.ts';
import { freeScreen } from './screens.ts';
import { endSession } from './sessions.ts';
import { applyRights } from './token.ts';

export const get_meeting_host_control_state = rpc(
  { target_room_id: uuid, target_session_id: uuid },
  ({ db, me }, { target_room_id, target_session_id }) => {
    const { session, room } = requireInside(db, target_room_id, target_session_id, me);
    return {
      roomId: room.id,
      sessionId: session.id,
      roomStatus: room.status,
      sessionStatus: session.status,
      locked: room.locked_at !== null,
      hostUserId: room.host_user_id,
      cohostUserIds: room.cohost_user_ids,
      updatedAt: room.updated_at,
    };
  },
);

/** Closes the door, opens it again, or ends the meeting for everybody. */
export const control_meeting_session = rpc(
  { target_room_id: uuid, target_session_id: uuid, control_action: oneOf('lock', 'unlock', 'end') },
  (ctx, { target_room_id, target_session_id, control_action: action }) => {
    const { db, me } = ctx;
    const { session, own, room } = requireInside(db, target_room_id, target_session_id, me);
    if (action === 'end' ? own.meeting_role !== 'host' : !isManagerRole(own.meeting_role)) {
      fail('MEETING_FORBIDDEN', '42501');
    }
    if (action === 'end') endSession(ctx, session);
    else {
      const locked_at = action === 'lock' ? currentTime() : null;
      db(meeting_rooms).update({ id: room.id }, { locked_at, updated_at: currentTime() });
    }
    const { status, locked_at } = db(meeting_rooms).need(room.id);
    return {
      roomId: room.id,
      sessionId: session.id,
      action,
      status,
      locked: locked_at !== null,
      ended: action === 'end',
    };
  },
);

export const set_meeting_participant_cohost = rpc(
  { target_participant_id: uuid, target_enabled: bool, change_reason: text },
  (ctx, { target_participant_id, target_enabled }) => {
    const { db, me } = ctx;
    const { own, target, room } = requireBelow(db, target_participant_id, me);
    if (own.meeting_role !== 'host') fail('MEETING_FORBIDDEN', '42501');
    const former = room.mode === 'stage' ? 'speaker' : roleOfMember(room);
    const person = changeParticipant(db, target, { meeting_role: target_enabled ? 'cohost' : former });
    applyRights(ctx, person);
    return { participantId: person.id, role: person.meeting_role };
  },
);

/** Whoever gives it away stays to help. */
export const transfer_meeting_host = rpc(
  { target_participant_id: uuid, change_reason: text },
  (ctx, { target_participant_id }) => {
    const { db, me } = ctx;
    const { own, target } = requireBelow(db, target_participant_id, me);
    if (own.meeting_role !== 'host') fail('MEETING_FORBIDDEN', '42501');
    changeParticipant(db, own, { meeting_role: 'cohost' });
    applyRights(ctx, changeParticipant(db, target, { meeting_role: 'host' }));
    return { participantId: target.id, role: 'host' };
  },
);

export const set_meeting_participant_screen_share_policy = rpc(
  { target_participant_id: uuid, target_allowed: bool, change_reason: text },
  (ctx, { target_participant_id, target_allowed: screen_share_allowed }) => {
    const { db, me } = ctx;
    const { target } = requireBelow(db, target_participant_id, me);
    const person = changeParticipant(db, target, { screen_share_allowed });
    if (!screen_share_allowed && freeScreen(db, target.session_id, target.user_id)) applyRights(ctx, person);
    return { participantId: person.id, allowed: screen_share_allowed };
  },
);
