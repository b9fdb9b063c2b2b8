import type { Database } from '../../core/database.ts';
import { now, table, uuid } from '../../core/schema.ts';
import { canViewChannel, channels, community_members } from '../communities/communities.ts';

/** Who hears of all that is written in an announcement channel. */
export const announcement_channel_followers = table(
  {
    channel_id: uuid.pk.refs('channels', 'cascade'),
    user_id: uuid.pk.refs('profiles', 'cascade'),
    created_at: now.beyond,
  },
  {
    read: (follower, who) => follower.user_id === who.uid,
    insert: (follower, who, db) => {
      const channel = db(channels).get(follower.channel_id);
      return follower.user_id === who.uid && channel !== undefined && canViewChannel(db, channel, who.uid);
    },
    update: (follower, who) => follower.user_id === who.uid,
    delete: (follower, who) => follower.user_id === who.uid,
  },
);

/** News are for all members until they say otherwise: for those who are there, or for one who has just come. */
export function followNews(db: Database, place: { community_id: string; id?: string }, newcomer?: string): void {
  const members = newcomer
    ? [newcomer]
    : db(community_members)
        .where({ community_id: place.community_id })
        .map(({ user_id }) => user_id);
  for (const { id: channel_id } of db(channels).where({ ...place, type: 'announcement' })) {
    for (const user_id of members) db(announcement_channel_followers).upsert({ channel_id, user_id });
  }
}
