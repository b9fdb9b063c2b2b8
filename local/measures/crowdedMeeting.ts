import type { Database } from '../backend/core/database.ts';
import { channels } from '../backend/modules/communities/communities.ts';
import { meeting_session_participants } from '../backend/modules/meetings/participants.ts';
import { type MeetingRoom, meeting_rooms } from '../backend/modules/meetings/rooms.ts';
import { mediaRoomOf, meeting_sessions } from '../backend/modules/meetings/sessions.ts';
import { roomOfChannel } from '../backend/modules/voice/voiceChannels.ts';
import { steadyId } from '../backend/world/steadyId.ts';
import { strangerAt } from '../backend/world/strangers.ts';
import type { Figures } from '../sfu/rooms/figures.ts';

const session = { id: steadyId('crowded meeting') };
const crowd = Array.from({ length: 24 }, (_, number) => strangerAt(number));

const seated = crowd.map(({ id, name }) => ({ identity: id, name }));

/** A voice room with the same people, to compare with. */
export const crowdedCorner = {
  id: steadyId('measured corner'),
  community_id: steadyId('community large'),
  name: 'corner',
  type: 'voice',
  position: 998,
} as const;

/** Who sits in the meeting that is measured, without windows of their own. */
export const crowdedMeeting: Figures = {
  [mediaRoomOf(session)]: seated,
  [roomOfChannel(crowdedCorner)]: seated,
};

/** A meeting that has gone on for a while. Its people write in the longest channel. */
export function addCrowdedMeeting(db: Database): MeetingRoom {
  const { id: linked_chat_channel_id, community_id } = db(channels).find({ name: 'town-square' })!;
  const room = db(meeting_rooms).insert({ community_id, linked_chat_channel_id, title: 'Town hall' });
  db(meeting_sessions).insert({ ...session, community_id, room_id: room.id });
  for (const { id: user_id } of crowd) {
    const place = { session_id: session.id, room_id: room.id, user_id, provider_identity: user_id };
    db(meeting_session_participants).insert({ ...place, meeting_role: 'participant', provider_presence: 'connected' });
  }
  return room;
}
