import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { int, table, text, time, uuid } from '../../core/schema.ts';
import { channels, communities, isMember } from '../communities/communities.ts';
import { profiles } from '../people/profiles.ts';
import { areFriends, follows, friendsOf } from '../people/relations.ts';
import { isPublisher } from './publishers.ts';
import { type LiveShare, listActive, mayWatch, requireShare } from './shares.ts';
import { viewersOf } from './viewers.ts';

/** Communities of whose streams somebody doesn't want to hear. */
export const community_live_hidden_communities = table(
  { user_id: uuid.pk.refs('profiles', 'cascade'), community_id: uuid.pk.refs('communities', 'cascade') },
  {
    read: (hidden, who) => hidden.user_id === who.uid,
    insert: (hidden, who) => hidden.user_id === who.uid,
    update: (hidden, who) => hidden.user_id === who.uid,
    delete: (hidden, who) => hidden.user_id === who.uid,
  },
);

/** Streams that somebody has said not to care for. */
export const unwanted_streams = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  session_id: uuid.pk.refs('community_live_screen_sessions', 'cascade'),
});

/** A stream as one reader finds it in a list. */
export function describeShare(db: Database, share: LiveShare, reader: string) {
  const { community_id, channel_id, broadcaster_user_id: broadcaster } = share;
  const profile = db(profiles).get(broadcaster);
  const friends = new Set(friendsOf(db, reader));
  const friend_viewer_ids = viewersOf(db, share.id).filter(viewer => friends.has(viewer));
  const closeness =
    4 * Number(friends.has(broadcaster)) +
    3 * Number(follows(db, reader, broadcaster)) +
    Number(isMember(db, community_id, reader));
  return {
    ...share,
    community_name: db(communities).get(community_id)?.name ?? '',
    channel_name: db(channels).get(channel_id)?.name ?? '',
    broadcaster_display_name: profile?.display_name ?? '',
    broadcaster_username: profile?.username ?? '',
    friend_viewer_ids,
    relevance_score: closeness + friend_viewer_ids.length,
  };
}

const isNewer = (one: LiveShare, other: Pick<LiveShare, 'started_at' | 'id'>): boolean =>
  one.started_at === other.started_at ? one.id > other.id : one.started_at > other.started_at;

interface Wanted {
  readonly target_limit: number;
  readonly target_cursor_started_at: string | null;
  readonly target_cursor_id: string | null;
}

/** What somebody may watch now and hasn't hidden. */
export function listWatchable({ db, me }: Ctx): LiveShare[] {
  const isHidden = ({ community_id }: LiveShare) =>
    db(community_live_hidden_communities).has({ user_id: me, community_id });
  return listActive(db).filter(share => mayWatch(db, share, me) && !isHidden(share));
}

/** A page of that, the newest first. */
function listFor(ctx: Ctx, isWanted: (share: LiveShare) => boolean, page?: Wanted) {
  const { target_limit = 100, target_cursor_started_at: started_at = null, target_cursor_id: id = null } = page ?? {};
  const { db, me } = ctx;
  return listWatchable(ctx)
    .filter(isWanted)
    .filter(share => started_at === null || id === null || isNewer({ ...share, started_at, id }, share))
    .sort((one, other) => (isNewer(one, other) ? -1 : 1))
    .slice(0, Math.min(100, Math.max(1, target_limit)))
    .map(share => describeShare(db, share, me));
}

const page = { target_limit: int, target_cursor_started_at: time.null, target_cursor_id: uuid.null };

export const isWantedBy =
  ({ db, me: user_id }: Ctx) =>
  ({ id: session_id }: LiveShare): boolean =>
    !db(unwanted_streams).has({ user_id, session_id });

export const list_home_live_screen_sessions_v1 = rpc(page, (ctx, wanted) => {
  const { db, me } = ctx;
  const isWanted = isWantedBy(ctx);
  const isOfOwnPeople = ({ broadcaster_user_id: person }: LiveShare) =>
    areFriends(db, me, person) || follows(db, me, person);
  return listFor(ctx, share => isOfOwnPeople(share) && isWanted(share), wanted);
});

export const isInOwnCommunity =
  ({ db, me }: Ctx) =>
  ({ community_id }: LiveShare): boolean =>
    isMember(db, community_id, me);

/** `target_filter` is a category, or a word for whose streams; the order is always the same, so that pages fit together. */
export const list_visible_live_screen_sessions = rpc(
  { ...page, target_filter: text, target_sort: text },
  (ctx, { target_filter: filter, ...wanted }) => {
    const { db, me } = ctx;
    const tests: Record<string, (share: LiveShare) => boolean> = {
      all: () => true,
      communities: isInOwnCommunity(ctx),
      following: share => follows(db, me, share.broadcaster_user_id),
      friends_watching: share => viewersOf(db, share.id).some(viewer => areFriends(db, me, viewer)),
    };
    return listFor(ctx, tests[filter] ?? (({ category }) => category === filter), wanted);
  },
);

export const get_visible_live_screen_session = rpc({ target_session_id: uuid }, ({ db, me }, { target_session_id }) =>
  describeShare(db, requireShare(db, target_session_id, me), me),
);

/** As many as Live Now shows: those of publishers, and what members share among themselves. */
export const count_live_now_directory_v1 = rpc({}, ctx => {
  const isOfOwn = isInOwnCommunity(ctx);
  return listWatchable(ctx).filter(share => isPublisher(ctx.db, share.broadcaster_user_id) || isOfOwn(share)).length;
});

/** For people who look for communities. Without it Discover doesn't show what is live in them. */
export const list_public_community_live_v1 = beyond(
  rpc({ p_limit: int }, (ctx, { p_limit }) => listFor(ctx, ({ is_public }) => is_public).slice(0, p_limit)),
);
