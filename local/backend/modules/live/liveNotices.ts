import type { Database } from '../../core/database.ts';
import { notify } from '../notifications/notifications.ts';
import { nameOf } from '../people/profiles.ts';
import { user_follows } from '../people/relations.ts';
import { wantsNews } from './broadcasterChannel.ts';
import { beginPlanned } from './schedules.ts';
import { community_live_screen_sessions, type LiveShare, mayWatch } from './shares.ts';

/** Whoever shows one screen after another is announced once. */
const quietTime = 60 * 60_000;

/** Begins what was planned for this time, and tells those who follow somebody, and may watch, that a stream has begun. */
export function announceStream(db: Database, share: LiveShare): void {
  beginPlanned(db, share);
  const { id, broadcaster_user_id: broadcaster, channel_id, community_id, title } = share;
  // Most screens are shared without a name.
  const stream_title = title === 'Screen share' ? '' : title;
  const isRecent = ({ started_at }: LiveShare) => Date.parse(share.started_at) - Date.parse(started_at) < quietTime;
  const recent = db(community_live_screen_sessions)
    .where({ broadcaster_user_id: broadcaster, was_live: true })
    .filter(other => other.id !== id && isRecent(other));
  const name = nameOf(db, broadcaster);
  for (const { follower_id } of db(user_follows).where({ followed_id: broadcaster })) {
    if (!mayWatch(db, share, follower_id) || !wantsNews(db, share, follower_id)) continue;
    // The first may have been for others alone.
    if (recent.some(other => mayWatch(db, other, follower_id) && wantsNews(db, other, follower_id))) continue;
    notify(db, {
      recipient_id: follower_id,
      actor_id: broadcaster,
      community_id,
      channel_id,
      notification_type: 'followed_user_live',
      category: 'system',
      title: name,
      preview: stream_title,
      context_kind: 'profile',
      context_label: '',
      deep_link: `zuvan://live-now/${id}`,
      source_event_id: `live-started:${id}`,
      safe_metadata: { actor_user_id: broadcaster, actor_display_name: name, stream_title, live_session_id: id },
    });
  }
}
