import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { bucket, rpc } from '../../core/module.ts';
import { fail, id, int, json, list, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { isMember } from '../communities/communities.ts';
import { mayViewProfile } from '../people/privacy.ts';
import { seesCard } from '../people/profileCards.ts';
import { areApart } from '../people/relations.ts';
import { live_preview_frames } from './previews.ts';
import { isReady, live_replays, type Replay, requireOwnReplay } from './replays.ts';
import { community_live_screen_sessions } from './shares.ts';

const orientation = oneOf('16:9', '9:16');
const target = oneOf('PROFILE', 'FEED', 'COMMUNITY');

export const live_clips = table(
  {
    id,
    replay_id: uuid.null.refs('live_replays', 'set null'),
    /** Where it comes from, once its recording is deleted. */
    community_id: uuid.null.refs('communities', 'set null'),
    creator_id: uuid.refs('profiles', 'cascade'),
    title: text,
    start_ms: int,
    duration_ms: int,
    orientation,
    crop: json<object>().null,
    targets: list(target),
    thumbnail_url: text.null,
    /** Whoever asks again for the same clip gets the first. */
    key: text,
    created_at: now,
    removed_at: time.null,
  },
  { unique: [['creator_id', 'key']] },
);
export type Clip = Row<typeof live_clips>;

/** What lists show of clips and recordings. */
export const clipPictures = bucket('clip-pictures', { public: true, types: ['image/webp'] });

/** Of clips that came with a film of their own; others show the same one. Handed out by `clip-playback` alone. */
export const clipFilms = bucket('clip-films', { types: ['video/mp4'] });

/** How long a clip is being made. */
const making = 4_000;
export const isMade = ({ created_at }: Clip): boolean => Date.now() - Date.parse(created_at) > making;

export const sourceOf = (db: Database, { replay_id }: Clip): Replay | undefined =>
  replay_id === null ? undefined : db(live_replays).get(replay_id);

export const communityOf = (db: Database, clip: Clip) => (sourceOf(db, clip) ?? clip).community_id;

export function isInCommunityOf(db: Database, clip: Clip, viewer: string): boolean {
  const community = communityOf(db, clip);
  return clip.targets.includes('COMMUNITY') && community !== null && isMember(db, community, viewer);
}

/** Whoever finds a clip anywhere may watch it; its creator always. */
export function mayWatchClip(db: Database, clip: Clip, viewer: string): boolean {
  const { creator_id: creator, targets } = clip;
  if (clip.removed_at) return false;
  if (creator === viewer) return true;
  if (areApart(db, creator, viewer)) return false;
  return (
    (targets.includes('FEED') && mayViewProfile(db, creator, viewer)) ||
    (targets.includes('PROFILE') && seesCard(db, creator, viewer, 'clips')) ||
    isInCommunityOf(db, clip, viewer)
  );
}

export function requireClip(db: Database, clip_id: string, viewer: string): Clip {
  const clip = db(live_clips).get(clip_id);
  return clip && mayWatchClip(db, clip, viewer) ? clip : fail('CLIP_NOT_FOUND', 'P0002');
}

const shortestMs = 5_000;
const longestMs = 90_000;

export const create_clip_from_replay = rpc(
  {
    p_replay: uuid,
    p_title: text,
    p_start: int,
    p_end: int,
    p_orientation: orientation,
    p_crop: json<object>().null,
    p_targets: list(target),
    p_key: text,
  },
  ({ db, me: creator_id }, given) => {
    const { p_replay, p_start: start_ms, p_end, p_targets: targets, p_key: key } = given;
    const known = db(live_clips).find({ creator_id, key });
    if (known) return { id: known.id };
    const replay = db(live_replays).get(p_replay);
    if (replay?.creator_id !== creator_id) return fail('REPLAY_NOT_FOUND', 'P0002');
    const duration_ms = p_end - start_ms;
    const isInside = start_ms >= 0 && p_end <= replay.duration_ms;
    if (!isReady(replay) || !isInside || duration_ms < shortestMs || duration_ms > longestMs)
      fail('CLIP_RANGE_INVALID');
    if (!targets.length) fail('CLIP_TARGET_REQUIRED');
    const { id: clip_id } = db(live_clips).insert({
      replay_id: replay.id,
      creator_id,
      title: given.p_title.trim().slice(0, 80) || replay.title,
      start_ms,
      duration_ms,
      orientation: given.p_orientation,
      crop: given.p_crop,
      targets,
      key,
      thumbnail_url: replay.thumbnail_url,
    });
    return { id: clip_id };
  },
);

export const delete_my_clip = rpc({ p_clip: uuid }, ({ db, me: creator_id }, { p_clip: clip_id }) => {
  const removed = db(live_clips).update({ id: clip_id, creator_id }, { removed_at: time.parse(new Date()) });
  return removed.length > 0 || fail('CLIP_NOT_FOUND', 'P0002');
});

/**
 * Clips that were cut from it have films of their own, and stay until they are deleted themselves.
 * Without it recordings can be hidden, but not deleted.
 */
export const delete_my_clip_replay = beyond(
  rpc({ p_replay: uuid }, ({ db, me }, { p_replay }) => {
    const { id, session_id, community_id } = requireOwnReplay(db, p_replay, me);
    db(live_clips).update({ replay_id: id }, { community_id });
    db(live_replays).delete({ id });
    if (session_id !== null) {
      db(live_preview_frames).delete({ session_id });
      db(community_live_screen_sessions).update({ id: session_id }, { recorded_since: null });
    }
    return true;
  }),
);
