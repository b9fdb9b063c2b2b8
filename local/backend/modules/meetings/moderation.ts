import { moderateRooms } from '../voice/moderation.ts';
import { changeParticipant, requireBelow } from './inside.ts';
import { mediaRoomOf } from './sessions.ts';
import { meeting_waiting_entries } from './waiting.ts';

/** Whoever was sent out has to ask before they come back. */
moderateRooms('meeting', ({ db, me }, { action, targetParticipantId }) => {
  const { target, session } = requireBelow(db, targetParticipantId!, me);
  if (action === 'remove') {
    const { session_id, user_id } = target;
    changeParticipant(db, target, { provider_presence: 'removed' });
    db(meeting_waiting_entries).update({ session_id, user_id, status: 'admitted' }, { status: 'expired' });
  }
  return { room: mediaRoomOf(session), target: target.user_id };
});
