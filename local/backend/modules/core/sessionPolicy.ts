import { sessions } from '../../core/accountTables.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { bool, currentTime, fail, oneOf, type Row, time } from '../../core/schema.ts';

type Session = Row<typeof sessions>;

const dayMs = 86_400_000;

/** A session that should not be remembered ends a day after signing in, the others when they lie unused. */
function expiryOf({ is_remembered, platform, created_at }: Session): string {
  if (!is_remembered) return time.parse(new Date(Date.parse(created_at) + dayMs));
  return time.parse(new Date(Date.now() + (platform === 'desktop' ? 90 : 30) * dayMs));
}

function use({ db, session }: Ctx, changes: Partial<Session>) {
  const [used] = db(sessions).update({ id: session ?? '' }, { ...changes, last_seen_at: currentTime() });
  if (!used) return fail('Authentication required.', '42501');
  const expires_at = expiryOf(used);
  db(sessions).update({ id: used.id }, { expires_at });
  return { ok: true, remember: used.is_remembered, expiresAt: expires_at };
}

export const configure_my_auth_session_v1 = rpc(
  { p_platform: oneOf('web', 'desktop'), p_remember: bool },
  (ctx, { p_platform, p_remember }) => use(ctx, { platform: p_platform, is_remembered: p_remember }),
);
export const touch_my_auth_session_v1 = rpc({}, ctx => use(ctx, {}));
