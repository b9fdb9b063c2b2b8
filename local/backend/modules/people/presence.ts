import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { every, rpc } from '../../core/module.ts';
import { bool, currentTime, list, now, table, text, time, uuid } from '../../core/schema.ts';
import { presenceStatus, profiles } from './profiles.ts';
import { areApart } from './relations.ts';

/** One for each running window; a window that falls silent, such as after a crash, expires by itself. */
export const presence_sessions = table({
  session_id: text.pk,
  user_id: uuid.refs('profiles', 'cascade'),
  status: presenceStatus,
  shared: bool,
  expires_at: time,
});

/** What others may know of it. */
export const friend_presence = table(
  { user_id: uuid.pk.refs('profiles', 'cascade'), status: presenceStatus, last_seen_at: now },
  { read: ({ user_id }, { uid }, db): boolean => uid !== null && !areApart(db, user_id, uid) },
);

const lifetimeSeconds = 90;
const liveliestFirst = ['online', 'dnd', 'idle'] as const;

export function publishPresence(db: Database, user_id: string): void {
  const shared = db(presence_sessions).where({ user_id, shared: true });
  const status = liveliestFirst.find(word => shared.some(session => session.status === word)) ?? 'offline';
  db(friend_presence).upsert({ user_id, status, last_seen_at: currentTime() });
  if (db(profiles).get(user_id)?.status !== status) db(profiles).update({ id: user_id }, { status });
}

/** Somebody else's session id changes nothing. */
function isForeign(db: Database, session_id: string, user_id: string): boolean {
  const session = db(presence_sessions).get(session_id);
  return session !== undefined && session.user_id !== user_id;
}

export const set_my_presence_session = rpc(
  { target_session_id: text, target_status: presenceStatus, share_presence: bool },
  ({ db, me }, { target_session_id: session_id, target_status: status, share_presence: shared }) => {
    if (isForeign(db, session_id, me)) return;
    const expires_at = time.parse(new Date(Date.now() + lifetimeSeconds * 1000));
    db(presence_sessions).upsert({ session_id, user_id: me, status, shared, expires_at });
    publishPresence(db, me);
  },
);

export const clear_my_presence_session = rpc({ target_session_id: text }, ({ db, me }, args) => {
  if (db(presence_sessions).delete({ session_id: args.target_session_id, user_id: me }).length) publishPresence(db, me);
});

export const expirePresence = every(15_000, ({ db }) => {
  db.transaction(() => {
    const expired = db(presence_sessions).delete(session => session.expires_at < currentTime());
    for (const user of new Set(expired.map(session => session.user_id))) publishPresence(db, user);
  });
});

/** Whoever has a living window is here now. */
export const list_friend_presence_v1 = beyond(
  rpc({ target_user_ids: list(uuid) }, ({ db, me }, args) =>
    args.target_user_ids.flatMap(user => {
      const presence = areApart(db, user, me) ? undefined : db(friend_presence).get(user);
      return presence ? { ...presence, ...(presence.status !== 'offline' && { last_seen_at: currentTime() }) } : [];
    }),
  ),
);
