import { lookBehind } from '../voice/voiceChannels.ts';
import { meeting_rooms } from './rooms.ts';
import { liveSessionOf, mediaRoomOf } from './sessions.ts';

/** Who looks at a room's channel sees who is in the meeting, and comes in only as its rules have it. */
lookBehind((db, { id: channel_id }) => {
  const room = db(meeting_rooms).find({ channel_id, archived_at: null });
  const session = room && liveSessionOf(db, room.id);
  return room && { room: session && mediaRoomOf(session) };
});
