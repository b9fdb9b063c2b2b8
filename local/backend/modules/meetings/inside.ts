import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, uuid } from '../../core/schema.ts';
import { highestRoleOf } from '../communities/communities.ts';
import { profiles } from '../people/profiles.ts';
import { isInside, type MeetingParticipant, meeting_session_participants, participantOf } from './participants.ts';
import { isAbove, isManagerRole, rightsOf } from './rights.ts';
import { requireRoom } from './rooms.ts';
import { meeting_sessions, requireSession } from './sessions.ts';

/** For those in a session. */
export function requireInside(db: Database, room_id: string, session_id: string, user: string) {
  const session = requireSession(db, room_id, session_id);
  const own = participantOf(db, session.id, user);
  if (!own || !isInside(db, session.id, user)) return fail('MEETING_FORBIDDEN', '42501');
  const room = requireRoom(db, session.room_id);
  return { session, own, room, rights: rightsOf(room, own) };
}

/** Those who look after a meeting decide about people below them, and never about each other. */
export function requireBelow(db: Database, participant_id: string, user: string) {
  const target = db(meeting_session_participants).get(participant_id) ?? fail('MEETING_PARTICIPANT_NOT_FOUND');
  const { room_id } = db(meeting_sessions).need(target.session_id);
  const inside = requireInside(db, room_id, target.session_id, user);
  return isManagerRole(inside.own.meeting_role) && isAbove(inside.own, target)
    ? { ...inside, target }
    : fail('MEETING_FORBIDDEN', '42501');
}

export const changeParticipant = (
  db: Database,
  { id }: MeetingParticipant,
  changes: Partial<MeetingParticipant>,
): MeetingParticipant => db(meeting_session_participants).update({ id }, { ...changes, updated_at: currentTime() })[0]!;

export const get_meeting_participant_snapshot = rpc(
  { target_room_id: uuid, target_session_id: uuid },
  ({ db, me }, { target_room_id, target_session_id }) => {
    const { session, room } = requireInside(db, target_room_id, target_session_id, me);
    const present = db(meeting_session_participants)
      .where({ session_id: session.id })
      .filter(({ provider_presence }) => provider_presence !== 'left' && provider_presence !== 'removed');
    const participants = present.map(person => {
      const communityRole = highestRoleOf(db, room.community_id, person.user_id);
      const { display_name: displayName, username, avatar_url: avatarUrl } = db(profiles).need(person.user_id);
      return {
        participantId: person.id,
        sessionId: session.id,
        userId: person.user_id,
        providerIdentity: person.provider_identity,
        displayName,
        username,
        avatarUrl,
        meetingRole: person.meeting_role,
        communityRole: communityRole ? { id: communityRole.id, name: communityRole.name } : null,
        providerPresence: person.provider_presence,
        // What hosts decided about this one person; the role has its say beside that.
        capabilities: { canShareScreen: room.capabilities.canShareScreen !== false && person.screen_share_allowed },
      };
    });
    return { schemaVersion: 1, roomId: target_room_id, sessionId: session.id, participants };
  },
);
