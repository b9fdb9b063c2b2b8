import { type Ctx, rpc } from '../../core/module.ts';
import { oneOf, text, uuid } from '../../core/schema.ts';
import { communities, isMember } from '../communities/communities.ts';
import { seesCard } from '../people/profileCards.ts';
import { profiles } from '../people/profiles.ts';
import { areFriends, user_follows } from '../people/relations.ts';
import { clip_comments, clip_events, clip_reactions, muted_clip_creators } from './clipAnswers.ts';
import { pageOf } from './clipPages.ts';
import { type Clip, communityOf, isInCommunityOf, isMade, live_clips, mayWatchClip, sourceOf } from './clips.ts';
import { isReady, mayWatchReplay } from './replays.ts';
import { listActive, mayWatch } from './shares.ts';

function describeClip({ db, me }: Pick<Ctx, 'db' | 'me'>, clip: Clip) {
  const { id: clip_id, creator_id } = clip;
  const replay = sourceOf(db, clip);
  const community = db(communities).get(communityOf(db, clip) ?? '');
  const isKnown = community && (community.visibility === 'public' || isMember(db, community.id, me));
  const live = listActive(db).find(share => share.broadcaster_user_id === creator_id && mayWatch(db, share, me));
  const fullReplayAvailable = replay !== undefined && isReady(replay) && mayWatchReplay(db, replay, me);
  const has = (kind: 'like' | 'save') => db(clip_reactions).has({ clip_id, user_id: me, kind });
  const views = new Set(
    db(clip_events)
      .where({ clip_id, kind: 'play_started' })
      .map(({ key }) => key),
  );
  return {
    id: clip_id,
    creatorId: creator_id,
    creatorName: db(profiles).get(creator_id)?.display_name ?? '',
    title: clip.title,
    startMs: clip.start_ms,
    durationMs: clip.duration_ms,
    orientation: clip.orientation,
    state: isMade(clip) ? 'READY' : 'PROCESSING',
    replayId: replay?.id ?? null,
    fullReplayAvailable,
    thumbnailUrl: clip.thumbnail_url,
    createdAt: clip.created_at,
    communityName: isKnown ? community.name : null,
    likeCount: db(clip_reactions).where({ clip_id, kind: 'like' }).length,
    commentCount: db(clip_comments).where({ clip_id }).length,
    views: views.size,
    liked: has('like'),
    saved: has('save'),
    currentLiveSessionId: creator_id === me ? null : (live?.id ?? null),
  };
}

const surface = oneOf('for-you', 'following', 'communities', 'live-new', 'community', 'profile');

export const read_clip_library = rpc(
  { p_surface: surface, p_subject: uuid.null, p_cursor: text.null },
  ({ db, me }, { p_surface, p_subject, p_cursor }) => {
    const follows = (followed_id: string) =>
      areFriends(db, me, followed_id) || db(user_follows).has({ follower_id: me, followed_id });
    const isListed: Record<typeof p_surface, (clip: Clip) => boolean> = {
      'for-you': ({ targets }) => targets.includes('FEED'),
      'live-new': ({ targets }) => targets.includes('FEED'),
      following: ({ targets, creator_id }) => targets.includes('FEED') && follows(creator_id),
      communities: clip => isInCommunityOf(db, clip, me),
      community: clip => communityOf(db, clip) === p_subject && isInCommunityOf(db, clip, me),
      profile: ({ targets, creator_id }) =>
        creator_id === p_subject && targets.includes('PROFILE') && seesCard(db, creator_id, me, 'clips'),
    };
    const isOwnPage = p_surface === 'community' || p_surface === 'profile';
    const clips = db(live_clips)
      .where(clip => isListed[p_surface](clip) && mayWatchClip(db, clip, me))
      .filter(({ creator_id }) => isOwnPage || !db(muted_clip_creators).has({ user_id: me, creator_id }))
      .sort((one, other) => other.created_at.localeCompare(one.created_at))
      .map(clip => describeClip({ db, me }, clip));
    // What many like comes first where nobody asked for anything in particular.
    if (p_surface === 'for-you') clips.sort((one, other) => other.likeCount - one.likeCount);
    return pageOf(clips, p_cursor);
  },
);

export const read_clip_item = rpc({ p_clip: uuid }, ({ db, me }, { p_clip }) => {
  const clip = db(live_clips).get(p_clip);
  if (clip?.removed_at) return { id: p_clip, state: 'REMOVED' };
  return clip && mayWatchClip(db, clip, me) ? describeClip({ db, me }, clip) : null;
});
