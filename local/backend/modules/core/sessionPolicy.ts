import { sessions } from '../../core/accountTables.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, oneOf, table, time, uuid } from '../../core/schema.ts';

/** Sessions that live as long as they are used; any other ends a day after it began. */
export const remembered_sessions = table({ session_id: uuid.pk.refs('auth.sessions', 'cascade') });

const day = 86_400_000;
const unusedDays = { desktop: 90, web: 30 };

function use(db: Database, session_id: string | null) {
  const session = db(sessions).get(session_id ?? '') ?? fail('SESSION_REVOKED');
  const remember = db(remembered_sessions).has({ session_id: session.id });
  const end = remember ? Date.now() + unusedDays[session.platform] * day : Date.parse(session.created_at) + day;
  const expires_at = time.parse(new Date(end));
  db(sessions).update({ id: session.id }, { expires_at, last_seen_at: currentTime() });
  return { ok: true, remember, expiresAt: expires_at };
}

export const configure_my_auth_session_v1 = rpc(
  { p_platform: oneOf('desktop', 'web'), p_remember: bool },
  ({ db, session }, { p_platform, p_remember }) => {
    const session_id = session ?? fail('SESSION_REVOKED');
    db(sessions).update({ id: session_id }, { platform: p_platform });
    if (p_remember) db(remembered_sessions).upsert({ session_id });
    else db(remembered_sessions).delete({ session_id });
    return use(db, session_id);
  },
);

export const touch_my_auth_session_v1 = rpc({}, ({ db, session }) => use(db, session));
