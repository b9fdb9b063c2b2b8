import { seed } from '../backend/core/module.ts';
import { channels } from '../backend/modules/communities/communities.ts';
import { meeting_rooms } from '../backend/modules/meetings/rooms.ts';
import { small } from '../backend/world/smallWorld.ts';
import { steadyId } from '../backend/world/steadyId.ts';

/** Anybody walks into the weekly, and before the board meets a host lets people in. On the stage only some speak. */
export const meetingPlaces = {
  weekly: steadyId('small weekly'),
  board: steadyId('small board'),
  stage: steadyId('small stage'),
};

/** Meeting rooms for the small world. */
export const meetingRooms = seed(({ db }) => {
  const community_id = small.community;
  for (const [position, [name, id]] of Object.entries(meetingPlaces).entries()) {
    const title = name.charAt(0).toUpperCase() + name.slice(1);
    const { id: channel_id } = db(channels).insert({
      community_id,
      name: title,
      type: 'voice',
      position: 5 + position,
    });
    db(meeting_rooms).insert({
      id,
      community_id,
      channel_id,
      title,
      position,
      linked_chat_channel_id: small.general,
      ...(name === 'stage' && { mode: 'stage', workspace: 'stage' }),
      ...(name === 'board' && { join_policy: 'approval_required', waiting_room_enabled: true }),
    });
  }
});
