import type { Database } from '../../core/database.ts';
import { isInside } from './participants.ts';
import { meeting_rooms } from './rooms.ts';
import { liveSessionOf, type MeetingSession } from './sessions.ts';

/** The meeting beside which somebody writes into a channel that only the community reads otherwise. */
export function guestMeetingOf(db: Database, channel_id: string, user: string | null): MeetingSession | undefined {
  for (const room of db(meeting_rooms).where({ linked_chat_channel_id: channel_id })) {
    const session = liveSessionOf(db, room.id);
    if (session && isInside(db, session.id, user)) return session;
  }
  return undefined;
}
