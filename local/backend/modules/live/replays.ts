import type { Database } from '../../core/database.ts';
import { currentTime, fail, id, int, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { isMember } from '../communities/communities.ts';
import { mayViewProfile } from '../people/privacy.ts';
import { areApart, areFriends, user_follows } from '../people/relations.ts';
import { live_preview_frames } from './previews.ts';
import { community_live_screen_sessions, isOver, type LiveShare } from './shares.ts';

export const replayAudience = oneOf('PUBLIC', 'FOLLOWERS', 'COMMUNITY', 'PRIVATE');

/** The recordings of streams that are over. Only whoever was live sees one that isn't on their profile. */
export const live_replays = table({
  id,
  session_id: uuid.null.refs('community_live_screen_sessions', 'cascade'),
  creator_id: uuid.refs('profiles', 'cascade'),
  community_id: uuid.null.refs('communities', 'set null'),
  title: text,
  duration_ms: int,
  peak_viewers: int.null,
  thumbnail_url: text.null,
  audience: replayAudience.default('PRIVATE'),
  created_at: time,
});
export type Replay = Row<typeof live_replays>;

/** How long a recording is being prepared. */
const preparation = 6_000;

function progressOf({ created_at }: Replay): number {
  return Math.min(100, Math.round(((Date.now() - Date.parse(created_at)) / preparation) * 100));
}
export const isReady = (replay: Replay): boolean => progressOf(replay) === 100;

export const stateOfReplay = (replay: Replay) =>
  isReady(replay) ? { state: 'READY', progress: null } : { state: 'PROCESSING', progress: progressOf(replay) };

/** What was recorded of a stream, if anything. It is written down when somebody first asks for it. */
export function recordingOf(db: Database, share: LiveShare): Replay | undefined {
  const {
    id: session_id,
    broadcaster_user_id: creator_id,
    community_id,
    title,
    recorded_since,
    peak_viewer_count,
  } = share;
  const known = db(live_replays).find({ session_id });
  if (known || !recorded_since) return known;
  const ended_at = share.ended_at ?? currentTime();
  const frame = db(live_preview_frames).get(session_id)?.jpeg_base64;
  return db(live_replays).insert({
    session_id,
    creator_id,
    community_id,
    title,
    created_at: ended_at,
    duration_ms: Date.parse(ended_at) - Date.parse(recorded_since),
    peak_viewers: peak_viewer_count || null,
    thumbnail_url: frame ? `data:image/jpeg;base64,${frame}` : null,
  });
}

/** What somebody has ever recorded, the newest first. */
export function ownReplays(db: Database, creator_id: string): Replay[] {
  const shares = db(community_live_screen_sessions).where({ broadcaster_user_id: creator_id });
  for (const share of shares) if (isOver(share)) recordingOf(db, share);
  return db(live_replays)
    .where({ creator_id })
    .sort((one, other) => other.created_at.localeCompare(one.created_at));
}

export function mayWatchReplay(db: Database, replay: Replay, viewer: string): boolean {
  const { creator_id: creator, community_id, audience } = replay;
  if (creator === viewer) return true;
  if (audience === 'PRIVATE' || areApart(db, creator, viewer)) return false;
  if (audience === 'COMMUNITY') return community_id !== null && isMember(db, community_id, viewer);
  const isFollower =
    areFriends(db, creator, viewer) || db(user_follows).has({ follower_id: viewer, followed_id: creator });
  return audience === 'PUBLIC' ? mayViewProfile(db, creator, viewer) : isFollower;
}

export function requireOwnReplay(db: Database, replay_id: string, user: string): Replay {
  const replay = db(live_replays).get(replay_id);
  return replay?.creator_id === user ? replay : fail('REPLAY_NOT_FOUND', 'P0002');
}
