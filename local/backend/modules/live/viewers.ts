import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, every, rpc } from '../../core/module.ts';
import { currentTime, fail, now, table, time, uuid } from '../../core/schema.ts';
import {
  changeShare,
  community_live_screen_sessions,
  isOver,
  type LiveShare,
  mayWatch,
  requireShare,
} from './shares.ts';

const presence = {
  session_id: uuid.pk.refs('community_live_screen_sessions', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  seen_at: now,
};
export const live_viewers = table(presence);
/** Everybody who has ever watched it. */
export const live_visitors = table({ session_id: presence.session_id, user_id: presence.user_id });
/** Who waits for a place, in the order in which they came. */
export const live_queue_entries = table({ ...presence, came_at: now });

/** Who hasn't been heard of for this long has gone, from the stream as from the queue. */
const lifetime = 60_000;

export const viewersOf = (db: Database, session_id: string): string[] =>
  db(live_viewers)
    .where({ session_id })
    .map(({ user_id }) => user_id);

/** Who waits for a place, the first one first. */
export const queueOf = (db: Database, session_id: string): string[] =>
  db(live_queue_entries)
    .where({ session_id })
    .sort((one, other) => (one.came_at < other.came_at ? -1 : 1))
    .map(({ user_id }) => user_id);

function countViewers(db: Database, share: LiveShare): number {
  const viewer_count = viewersOf(db, share.id).length;
  const peak_viewer_count = Math.max(share.peak_viewer_count, viewer_count);
  if (viewer_count !== share.viewer_count) changeShare(db, share, { viewer_count, peak_viewer_count });
  return viewer_count;
}

/** Those behind learn from the revision that they have moved up. */
function leaveQueue(db: Database, share: LiveShare, user_id: string): void {
  const { id: session_id, live_queue_revision } = share;
  if (!db(live_queue_entries).delete({ session_id, user_id }).length) return;
  changeShare(db, share, { live_queue_revision: live_queue_revision + 1 });
}

/** Whoever shows the stream takes no place, and whoever has one keeps it. Free places belong to those who came first. */
function hasPlace(db: Database, share: LiveShare, user_id: string): boolean {
  const { id: session_id, broadcaster_user_id, viewer_capacity } = share;
  if (user_id === broadcaster_user_id || db(live_viewers).has({ session_id, user_id })) return true;
  const ahead = queueOf(db, session_id);
  const position = ahead.includes(user_id) ? ahead.indexOf(user_id) : ahead.length;
  return viewersOf(db, session_id).length + position < viewer_capacity;
}

function admit(db: Database, share: LiveShare, user_id: string): number {
  const { id: session_id, broadcaster_user_id } = share;
  leaveQueue(db, share, user_id);
  if (user_id !== broadcaster_user_id) {
    db(live_viewers).upsert({ session_id, user_id, seen_at: currentTime() });
    db(live_visitors).upsert({ session_id, user_id });
  }
  return countViewers(db, share);
}

const target = { target_session_id: uuid };

function askForPlace({ db, me: user_id }: Ctx, { target_session_id: session_id }: { target_session_id: string }) {
  const share = db(community_live_screen_sessions).get(session_id);
  if (!share || isOver(share) || !mayWatch(db, share, user_id)) return { state: 'DENIED', reason: 'LIVE_NOT_FOUND' };
  if (hasPlace(db, share, user_id)) return { state: 'ADMITTED', viewerCount: admit(db, share, user_id) };
  const isNew = !db(live_queue_entries).has({ session_id, user_id });
  db(live_queue_entries).upsert({ session_id, user_id, seen_at: currentTime() });
  // Whoever shows the stream sees how many wait.
  if (isNew) changeShare(db, share, { live_queue_revision: share.live_queue_revision + 1 });
  const position = queueOf(db, session_id).indexOf(user_id) + 1;
  const queue = { priorityClass: 'FREE', position, estimatedWaitSeconds: null, reservedSeat: false };
  return { state: 'QUEUED', queue };
}
/** Without it nobody stands in line before a full stream. */
export const join_live_watch_queue = beyond(rpc(target, askForPlace));
/** Whoever waits asks again and again. Without it nobody stands in line before a full stream. */
export const read_live_watch_queue = beyond(rpc(target, askForPlace));

/** Without it nobody stands in line before a full stream. */
export const leave_live_watch_queue = beyond(
  rpc(target, ({ db, me }, { target_session_id }) => {
    const share = db(community_live_screen_sessions).get(target_session_id);
    if (share) leaveQueue(db, share, me);
    return { state: 'LEFT' };
  }),
);

const stay = rpc(target, ({ db, me }, { target_session_id }) => {
  const share = requireShare(db, target_session_id, me);
  if (isOver(share)) fail('LIVE_NOT_FOUND', 'P0002');
  return hasPlace(db, share, me) ? admit(db, share, me) : fail('LIVE_ROOM_FULL');
});
export const join_community_live_screen_viewer = { ...stay };
export const heartbeat_community_live_screen_viewer = { ...stay };

/** Also for those who may no longer watch: they leave no trace. */
export const leave_community_live_screen_viewer = rpc(
  target,
  ({ db, me: user_id }, { target_session_id: session_id }) => {
    db(live_viewers).delete({ session_id, user_id });
    const share = db(community_live_screen_sessions).get(session_id);
    return share ? countViewers(db, share) : 0;
  },
);

export const missViewers = every(15_000, ({ db }) => {
  db.transaction(() => {
    const silentSince = time.parse(new Date(Date.now() - lifetime));
    const isGone = ({ seen_at }: { seen_at: string }) => seen_at < silentSince;
    const shareOf = (session_id: string) => db(community_live_screen_sessions).need(session_id);
    for (const { session_id, user_id } of db(live_queue_entries).where(isGone)) {
      leaveQueue(db, shareOf(session_id), user_id);
    }
    const left = db(live_viewers).delete(isGone);
    for (const session_id of new Set(left.map(viewer => viewer.session_id))) countViewers(db, shareOf(session_id));
  });
});
