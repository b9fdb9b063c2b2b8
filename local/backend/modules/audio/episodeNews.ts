import type { Database } from '../../core/database.ts';
import { every } from '../../core/module.ts';
import { communities, community_members } from '../communities/communities.ts';
import { notifications, notify } from '../notifications/notifications.ts';
import { podcast_episodes } from './podcastEpisodes.ts';

/** What has been out for longer, in milliseconds, is no news. */
const newsAge = 60 * 60_000;

/** Members hear once of each episode that comes out, however often it is taken back. */
export function tellOfNewEpisodes(db: Database): void {
  for (const { id, community_id, author_user_id, title, published_at } of db(podcast_episodes).where({
    status: 'published',
  })) {
    if (!published_at || Date.parse(published_at) < Date.now() - newsAge) continue;
    const source_event_id = `podcast-release:${id}`;
    if (db(notifications).has({ source_event_id })) continue;
    const { name } = db(communities).need(community_id);
    const listeners = db(community_members).where({ community_id });
    for (const { user_id: recipient_id } of listeners.filter(({ joined_at }) => joined_at < published_at)) {
      notify(db, {
        recipient_id,
        actor_id: author_user_id,
        community_id,
        podcast_episode_id: id,
        notification_type: 'podcast_release',
        category: 'system',
        title,
        preview: 'A new episode is out.',
        context_kind: 'community',
        context_label: name,
        source_event_id,
      });
    }
  }
}

export const followEpisodes = every(1_000, ({ db }) => db.transaction(() => tellOfNewEpisodes(db)));
