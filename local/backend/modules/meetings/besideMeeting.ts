import type { Database } from '../../core/database.ts';
import { isInside, participantOf } from './participants.ts';
import { isManagerRole } from './rights.ts';
import { type MeetingRoom, meeting_rooms } from './rooms.ts';
import { liveSessionOf, type MeetingSession } from './sessions.ts';

/** The meeting that goes on in a room, for those who are in it. */
export function ownMeetingIn(db: Database, room: MeetingRoom, user: string | null): MeetingSession | undefined {
  const session = liveSessionOf(db, room.id);
  return session && isInside(db, session.id, user) ? session : undefined;
}

const roomsBeside = (db: Database, linked_chat_channel_id: string) =>
  db(meeting_rooms).where({ linked_chat_channel_id });

/** The meeting beside which somebody reads a channel, whatever they may do there otherwise. */
export function meetingBeside(db: Database, channel_id: string, user: string | null): MeetingSession | undefined {
  for (const room of roomsBeside(db, channel_id)) {
    const session = ownMeetingIn(db, room, user);
    if (session) return session;
  }
  return undefined;
}

/** Whether a meeting lets somebody who is in it write beside it. */
export const mayWriteIn = (db: Database, room: MeetingRoom, user: string): boolean =>
  room.capabilities.canSendChat !== false && ownMeetingIn(db, room, user) !== undefined;

export const mayWriteBeside = (db: Database, channel_id: string, user: string): boolean =>
  roomsBeside(db, channel_id).some(room => mayWriteIn(db, room, user));

/** Whoever looks after a meeting can take away what others have written beside it. */
export const mayTidyBeside = (db: Database, channel_id: string, since: string, user: string): boolean =>
  roomsBeside(db, channel_id).some(room => {
    const session = ownMeetingIn(db, room, user);
    if (!session || session.started_at > since) return false;
    const role = participantOf(db, session.id, user)?.meeting_role;
    return role !== undefined && isManagerRole(role);
  });
