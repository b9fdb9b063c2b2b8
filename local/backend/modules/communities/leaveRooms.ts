import type { Services } from '../../core/module.ts';
import { meeting_session_participants } from '../meetings/participants.ts';
import { mediaRoomOf, meeting_sessions } from '../meetings/sessions.ts';
import { roomOfChannel } from '../voice/voiceChannels.ts';
import { channels, isMember } from './communities.ts';

/** Whoever may no longer speak in a community leaves its voice rooms and meetings at once. */
export function leaveRooms(
  { db, mediaServer }: Pick<Services, 'db' | 'mediaServer'>,
  { community_id, user_id }: { community_id: string; user_id: string },
): void {
  const sessions = db(meeting_sessions).where({ community_id, status: 'live' });
  // A place in a meeting is kept for those who come back, which only members do.
  if (!isMember(db, community_id, user_id)) {
    for (const { id: session_id } of sessions) {
      db(meeting_session_participants).update({ session_id, user_id }, { provider_presence: 'removed' });
    }
  }
  const rooms = [
    ...db(channels).where({ community_id, type: 'voice' }).map(roomOfChannel),
    ...sessions.map(mediaRoomOf),
  ];
  for (const room of rooms) mediaServer?.removeGuest(room, user_id);
}
