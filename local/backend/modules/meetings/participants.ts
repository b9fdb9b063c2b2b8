import type { Database } from '../../core/database.ts';
import { bool, id, int, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { communities, isMember, may, ownsCommunity } from '../communities/communities.ts';
import type { MeetingRoom } from './rooms.ts';
import type { MeetingSession } from './sessions.ts';

export const meetingRole = oneOf('host', 'cohost', 'speaker', 'participant', 'viewer', 'guest');
export type MeetingRole = ReturnType<typeof meetingRole.parse>;

/** Everybody who has come into a session, also after they left: their place is kept for their return. */
export const meeting_session_participants = table(
  {
    id,
    session_id: uuid.refs('meeting_sessions', 'cascade'),
    room_id: uuid,
    user_id: uuid.refs('profiles', 'cascade'),
    /** At the media server: the same as `user_id`. */
    provider_identity: text,
    meeting_role: meetingRole,
    provider_presence: oneOf('joining', 'connected', 'reconnecting', 'left', 'removed').default('joining'),
    screen_share_allowed: bool.default(true),
    connection_generation: int.default(1),
    joined_at: time.null,
    left_at: time.null,
    last_seen_at: time.null,
    updated_at: now,
  },
  {
    unique: [['session_id', 'user_id']],
    read: (participant, who, db): boolean => isInside(db, participant.session_id, who.uid),
  },
);
export type MeetingParticipant = Row<typeof meeting_session_participants>;

export const participantOf = (db: Database, session_id: string, user_id: string | null) =>
  user_id === null ? undefined : db(meeting_session_participants).find({ session_id, user_id });

/** Whoever was removed has no part in it any more. */
export function isInside(db: Database, session_id: string, user: string | null): boolean {
  const participant = participantOf(db, session_id, user);
  return participant !== undefined && participant.provider_presence !== 'removed';
}

/** The place that somebody has in a room whoever else is there. */
function rightfulRole(db: Database, room: MeetingRoom, user: string): 'host' | 'cohost' | undefined {
  if (room.host_user_id === user) return 'host';
  if (room.host_user_id === null && ownsCommunity(db, room.community_id, user)) return 'host';
  return room.cohost_user_ids.includes(user) || may(db, user, 'manageMeeting', room) ? 'cohost' : undefined;
}

/** Looks after the people in a session, also before coming in. */
export function isManager(db: Database, room: MeetingRoom, session: MeetingSession | undefined, user: string): boolean {
  const known = session && participantOf(db, session.id, user);
  if (known?.provider_presence === 'removed') return false;
  const role = known?.meeting_role ?? rightfulRole(db, room, user);
  return role === 'host' || role === 'cohost';
}

/** Who holds a meeting, or will. */
export const hostOf = (db: Database, room: MeetingRoom, session?: MeetingSession): string | undefined =>
  (session && db(meeting_session_participants).find({ session_id: session.id, meeting_role: 'host' })?.user_id) ??
  room.host_user_id ??
  db(communities).get(room.community_id)?.owner_id;

/**
 * On a stage people listen until somebody brings them there. In a meeting everybody speaks, and only speakers show a
 * screen: that is what members are wherever the room allows both.
 */
export function roleOfMember({ mode, capabilities }: MeetingRoom): MeetingRole {
  if (mode === 'stage') return 'viewer';
  const { canPublishAudio = true, canShareScreen = true } = capabilities;
  return canPublishAudio && canShareScreen ? 'speaker' : 'participant';
}

/** What somebody is when they come in. Whoever was there before is what they were. */
export function roleAtArrival(
  db: Database,
  room: MeetingRoom,
  session: MeetingSession,
  user: string,
  isGuest: boolean,
): MeetingRole {
  const known = participantOf(db, session.id, user);
  if (known) return known.meeting_role;
  const role = rightfulRole(db, room, user);
  const hasHost = db(meeting_session_participants).has({ session_id: session.id, meeting_role: 'host' });
  if (role) return role === 'host' && hasHost ? 'cohost' : role;
  if (isGuest) return 'guest';
  // Behind a waiting room nobody comes in before a host does.
  const isLookedAfter =
    hasHost || db(meeting_session_participants).has({ session_id: session.id, meeting_role: 'cohost' });
  const isFirst = !isLookedAfter && !room.waiting_room_enabled && isMember(db, room.community_id, user);
  return isFirst ? 'host' : roleOfMember(room);
}
