import type { Database } from '../backend/core/database.ts';
import { channels } from '../backend/modules/communities/communities.ts';
import { community_live_screen_sessions } from '../backend/modules/live/shares.ts';
import { forever } from '../backend/world/build/forever.ts';
import { steadyId } from '../backend/world/steadyId.ts';
import { strangerAt } from '../backend/world/strangers.ts';
import type { Figures } from '../sfu/rooms/figures.ts';

const broadcaster = strangerAt(30);
const id = steadyId('measured stream');
const room = `live-broadcast:${id}`;

/** Who is live in the stream that is measured. */
export const measuredStream: Figures = {
  [room]: [
    { identity: broadcaster.id, name: broadcaster.name, film: 'local/backend/world/pictures/films/harbour.webm' },
  ],
};

/** Answers its room. */
export function addMeasuredStream(db: Database): string {
  const { id: channel_id, community_id } = db(channels).find({ name: 'town-square' })!;
  db(community_live_screen_sessions).insert({
    id,
    channel_id,
    community_id,
    livekit_room_name: room,
    broadcaster_user_id: broadcaster.id,
    title: 'Painting water',
    is_public: true,
    last_heartbeat_at: forever,
  });
  return room;
}
