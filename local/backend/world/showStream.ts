/*
 * Writes a public live stream straight into the tables: the publisher's profile and badge, then a
 * voice channel, then the session that points to that channel. It builds on the small world's
 * community, so that has to be seeded first.
 */
import type { Database } from '../core/database.ts';
import { channels } from '../modules/communities/communities.ts';
import { publisher_badges, publisher_profiles } from '../modules/live/publishers.ts';
import { community_live_screen_sessions } from '../modules/live/shares.ts';
import { forever } from './build/forever.ts';
import { small } from './smallWorld.ts';

/** For tests: somebody of the small world is in the creator program, and live for everybody. Answers the stream's id. */
export function showStream(db: Database, broadcaster_user_id: string): string {
  // Made up front because the room name contains it as well as the row.
  const id = crypto.randomUUID();
  const community_id = small.community;
  const profile = { user_id: broadcaster_user_id, display_publisher_name: 'Ada' };
  db(publisher_profiles).upsert(profile);
  db(publisher_badges).upsert({ user_id: broadcaster_user_id, badge_type: 'creator' });
  // Position 9 puts it behind the small world's own channels, which take 0 to 2.
  const { id: channel_id } = db(channels).insert({ community_id, name: 'stage', type: 'voice', position: 9 });
  db(community_live_screen_sessions).insert({
    id,
    community_id,
    channel_id,
    broadcaster_user_id,
    livekit_room_name: `live-broadcast:${id}`,
    is_public: true,
    title: 'Kettles',
    last_heartbeat_at: forever,
  });
  return id;
}
