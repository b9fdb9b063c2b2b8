/*
 * Remembers per session when the password was last confirmed and works out from that how long it
 * counts. `sessionReauthentication` checks the password and writes the mark, and both
 * `hasReauthenticated` and the rpc read it through `expiryOf`.
 */
import type { Database } from '../../core/database.ts';
import { fn, rpc } from '../../core/module.ts';
import { fail, now, table, uuid } from '../../core/schema.ts';

/** Sign-ins whose person has lately typed the password again. */
export const reauthentications = table({ session_id: uuid.pk.refs('auth.sessions', 'cascade'), created_at: now });

const lifetimeMs = 600_000;

function expiryOf(db: Database, session_id: string | null): number {
  const mark = db(reauthentications).get(session_id ?? '');
  // Without a mark the result is 0, which lies before any present time and so reads as expired. A
  // mark from 12:00 gives 12:10.
  return mark ? Date.parse(mark.created_at) + lifetimeMs : 0;
}

export const sessionReauthentication = fn<{ password: string }>(
  'session-reauthentication',
  ({ db, auth, me, session }, { password }) => {
    if (!auth.isPassword(me, password)) fail('AUTH_INVALID_CREDENTIALS');
    // The session is the primary key, so the old mark has to go first. The new row brings a new
    // `created_at`, which restarts the ten minutes.
    db(reauthentications).delete({ session_id: session! });
    db(reauthentications).insert({ session_id: session! });
    return { ok: true, required: false, expiresAt: new Date(expiryOf(db, session)).toISOString() };
  },
);

/** Whether the password was typed lately in this very session. */
export const hasReauthenticated = (db: Database, session: string | null): boolean => expiryOf(db, session) > Date.now();

export const read_my_auth_reauth_v1 = rpc({}, ({ db, me: _, session }) => ({
  ok: true,
  required: !hasReauthenticated(db, session),
}));
