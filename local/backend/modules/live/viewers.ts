import type { Database } from '../../core/database.ts';
import { every, rpc } from '../../core/module.ts';
import { currentTime, fail, now, table, time, uuid } from '../../core/schema.ts';
import { changeShare, community_live_screen_sessions, isOver, type LiveShare, requireShare } from './shares.ts';

export const live_viewers = table({
  session_id: uuid.pk.refs('community_live_screen_sessions', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  seen_at: now,
});

/** A viewer who hasn't been heard of for this long has gone. */
const lifetime = 60_000;

export const viewersOf = (db: Database, session_id: string): string[] =>
  db(live_viewers)
    .where({ session_id })
    .map(({ user_id }) => user_id);

function countViewers(db: Database, share: LiveShare): number {
  const viewer_count = viewersOf(db, share.id).length;
  if (viewer_count !== share.viewer_count) changeShare(db, share, { viewer_count });
  return viewer_count;
}

const target = { target_session_id: uuid };

/** Whoever shows the stream is no viewer of it. */
const stay = rpc(target, ({ db, me: user_id }, { target_session_id: session_id }) => {
  const share = requireShare(db, session_id, user_id);
  if (isOver(share)) fail('LIVE_NOT_FOUND', 'P0002');
  if (user_id !== share.broadcaster_user_id) db(live_viewers).upsert({ session_id, user_id, seen_at: currentTime() });
  return countViewers(db, share);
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
    const gone = db(live_viewers).delete(({ seen_at }) => seen_at < silentSince);
    for (const session_id of new Set(gone.map(viewer => viewer.session_id))) {
      const share = db(community_live_screen_sessions).get(session_id);
      if (share) countViewers(db, share);
    }
  });
});
