import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { fail, int, list, oneOf, table, text, uuid } from '../../core/schema.ts';
import { communities, isMember } from '../communities/communities.ts';
import { seesCard } from '../people/profileCards.ts';
import { pageOf } from './clipPages.ts';
import {
  isReady,
  live_replays,
  mayWatchReplay,
  ownReplays,
  type Replay,
  recordingOf,
  replayAudience,
  requireOwnReplay,
  stateOfReplay,
} from './replays.ts';
import { community_live_screen_sessions, isOver } from './shares.ts';

/** What somebody puts in front on their profile, in their order. */
export const live_replay_showcase = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  replay_id: uuid.pk.refs('live_replays', 'cascade'),
  place: int,
});

const describeReplay = (replay: Replay) => ({
  id: replay.id,
  title: replay.title,
  thumbnailUrl: replay.thumbnail_url,
  durationMs: replay.duration_ms,
  createdAt: replay.created_at,
  peakViewers: replay.peak_viewers,
  views: null,
  fullReplayAvailable: true,
  state: stateOfReplay(replay).state,
});

/** What its creator needs to know to cut it. Nothing is ever left out of clips here. */
function describeSource(db: Database, replay: Replay) {
  const { community_id, creator_id } = replay;
  const community = community_id === null ? undefined : db(communities).get(community_id);
  return {
    id: replay.id,
    title: replay.title,
    durationMs: replay.duration_ms,
    communityName: community?.name ?? null,
    communityShareAllowed: community !== undefined && isMember(db, community.id, creator_id),
    excludedRanges: [],
    sourceAspectRatio: 16 / 9,
    canClip: isReady(replay),
  };
}

export const read_clip_replays = rpc({ p_subject: uuid }, ({ db, me }, { p_subject }) =>
  p_subject === me ? ownReplays(db, me).map(replay => describeSource(db, replay)) : [],
);

/** Null while the stream goes on, and when nobody wanted it recorded. */
export const read_clip_recording = rpc({ p_live: uuid }, ({ db, me }, { p_live }) => {
  const share = db(community_live_screen_sessions).get(p_live);
  if (!share || !isOver(share) || share.broadcaster_user_id !== me) return null;
  const replay = recordingOf(db, share);
  if (!replay) return null;
  const allowedAudiences = ['PUBLIC', 'FOLLOWERS', 'COMMUNITY', 'PRIVATE'];
  const { audience } = replay;
  return { ...describeSource(db, replay), ...stateOfReplay(replay), audience, allowedAudiences };
});

export const set_clip_replay_profile = rpc(
  { p_replay: uuid, p_audience: replayAudience },
  ({ db, me }, { p_replay, p_audience: audience }) => {
    const { id } = requireOwnReplay(db, p_replay, me);
    db(live_replays).update({ id }, { audience });
    if (audience === 'PRIVATE') db(live_replay_showcase).delete({ replay_id: id });
    return true;
  },
);

export const read_clip_replay_page = rpc(
  { p_scope: oneOf('community', 'profile'), p_subject: uuid, p_cursor: text.null },
  ({ db, me }, { p_scope, p_subject, p_cursor }) => {
    const isProfile = p_scope === 'profile';
    if (isProfile && !seesCard(db, p_subject, me, 'broadcasts')) return pageOf([], null);
    const shown = db(live_replays)
      .where(isProfile ? { creator_id: p_subject } : { community_id: p_subject })
      .filter(replay => replay.audience !== 'PRIVATE' && mayWatchReplay(db, replay, me))
      .sort((one, other) => other.created_at.localeCompare(one.created_at));
    return pageOf(shown.map(describeReplay), p_cursor);
  },
);

export const read_profile_replay_showcase = rpc({ target_user_id: uuid }, ({ db, me }, { target_user_id: user_id }) =>
  db(live_replay_showcase)
    .where({ user_id })
    .sort((one, other) => one.place - other.place)
    .map(({ replay_id }) => db(live_replays).need(replay_id))
    .filter(replay => seesCard(db, user_id, me, 'broadcasts') && mayWatchReplay(db, replay, me))
    .map(describeReplay),
);

const mostFeatured = 12;

export const write_my_profile_replay_showcase = rpc(
  { expected_owner: uuid, replay_ids: list(uuid) },
  ({ db, me: user_id }, { expected_owner, replay_ids }) => {
    if (expected_owner !== user_id) fail('PERMISSION_DENIED', '42501');
    if (replay_ids.length > mostFeatured) fail('SHOWCASE_FULL');
    db(live_replay_showcase).delete({ user_id });
    for (const [place, replay_id] of replay_ids.entries()) {
      requireOwnReplay(db, replay_id, user_id);
      db(live_replay_showcase).insert({ user_id, replay_id, place });
    }
    return true;
  },
);
