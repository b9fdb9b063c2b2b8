import type { Database } from '../../core/database.ts';
import { every, rpc } from '../../core/module.ts';
import { bool, currentTime, fail, id, int, now, table, time, uuid } from '../../core/schema.ts';
import { isMember } from '../communities/communities.ts';
import { radio_sessions, runsBroadcast } from './audio.ts';
import { podcast_episodes } from './podcastEpisodes.ts';

/** How far everybody has come in an episode. Nobody else learns of it. */
export const podcast_playback_progress = table(
  {
    id,
    user_id: uuid.refs('profiles', 'cascade'),
    episode_id: uuid.refs('podcast_episodes', 'cascade'),
    position_seconds: int,
    duration_seconds: int,
    completed_at: time.null,
    last_played_at: time,
  },
  {
    unique: [['user_id', 'episode_id']],
    read: isOwn,
    insert: isOwn,
    update: isOwn,
    delete: isOwn,
  },
);

/** Whoever listens counts once for each episode, however often they stop and go on. */
export const countEpisodeListeners = every(1_000, ({ db }) => {
  const heard = Map.groupBy(db(podcast_playback_progress).where(), place => place.episode_id);
  for (const { id, listener_count } of db(podcast_episodes).where()) {
    const count = heard.get(id)?.length ?? 0;
    if (count !== listener_count) db(podcast_episodes).update({ id }, { listener_count: count });
  }
});

function isOwn({ user_id }: { user_id: string }, { uid }: { uid: string | null }): boolean {
  return user_id === uid;
}

/** The audience of a broadcast. Those who run it see who listens. */
export const radio_listeners = table(
  {
    id,
    radio_session_id: uuid.refs('radio_sessions', 'cascade'),
    user_id: uuid.refs('profiles', 'cascade'),
    muted: bool.default(false),
    joined_at: now,
    last_seen_at: now.beyond,
    left_at: time.null,
    removed_by: uuid.null.beyond,
  },
  {
    unique: [['radio_session_id', 'user_id']],
    read: (listener, who, db) => {
      const session = db(radio_sessions).get(listener.radio_session_id);
      return listener.user_id === who.uid || (session !== undefined && runsBroadcast(db, who.uid, session));
    },
  },
);

export function countListeners(db: Database, radio_session_id: string): void {
  const there = db(radio_listeners).where({ radio_session_id, left_at: null });
  db(radio_sessions).update({ id: radio_session_id }, { listener_count: there.length });
}

/** In milliseconds. Listeners say every 20 seconds that they are still there. */
const patience = 60_000;

/** Whoever lost their connection, or whose computer went off, can't say that they leave. */
export const forgetLostListeners = every(1_000, ({ db }) => {
  const lost = db(radio_listeners)
    .where({ left_at: null })
    .filter(({ last_seen_at }) => Date.parse(last_seen_at) < Date.now() - patience);
  for (const { id, radio_session_id, last_seen_at } of lost) {
    db(radio_listeners).update({ id }, { left_at: last_seen_at });
    countListeners(db, radio_session_id);
  }
});

const session = { target_session_id: uuid };

export const join_current_user_radio_listener = rpc(session, ({ db, me: user_id }, { target_session_id }) => {
  const broadcast = db(radio_sessions).get(target_session_id);
  if (!broadcast || !isMember(db, broadcast.community_id, user_id)) return fail('RADIO_SESSION_NOT_FOUND', 'P0002');
  if (broadcast.status !== 'live') return fail('RADIO_SESSION_NOT_LIVE');
  const place = { radio_session_id: target_session_id, user_id };
  if (db(radio_listeners).find(place)?.removed_by) return fail('RADIO_LISTENER_REMOVED', '42501');
  const here = { joined_at: currentTime(), last_seen_at: currentTime(), left_at: null };
  if (!db(radio_listeners).update(place, here).length) db(radio_listeners).insert({ ...place, ...here });
  countListeners(db, target_session_id);
  return true;
});

export const leave_current_user_radio_listener = rpc(session, ({ db, me: user_id }, { target_session_id }) => {
  const place = { radio_session_id: target_session_id, user_id, left_at: null };
  const left = db(radio_listeners).update(place, { left_at: currentTime() });
  countListeners(db, target_session_id);
  return left.length > 0;
});

/** False for whoever no longer counts: hosts took them out, they left the community, or the broadcast is over. */
export const heartbeat_current_user_radio_listener = rpc(session, ({ db, me: user_id }, { target_session_id }) => {
  const broadcast = db(radio_sessions).get(target_session_id);
  if (broadcast?.status !== 'live' || !isMember(db, broadcast.community_id, user_id)) return false;
  const place = { radio_session_id: target_session_id, user_id, left_at: null };
  return db(radio_listeners).update(place, { last_seen_at: currentTime() }).length > 0;
});
