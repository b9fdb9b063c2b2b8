import { sessions } from '../../core/accountTables.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, uuid } from '../../core/schema.ts';
import { user_device_sessions } from '../people/devices.ts';

/** The first that fits. Other browsers name Chrome and Safari as well. */
const browsers = {
  edg: 'edge',
  opr: 'opera',
  samsungbrowser: 'samsung',
  firefox: 'firefox',
  chrome: 'chrome',
  safari: 'safari',
};
const devices = {
  iphone: 'iphone',
  ipad: 'ipad',
  android: 'android',
  windows: 'windows',
  mac: 'macos',
  cros: 'chromeos',
  linux: 'linux',
};

function recognise(userAgent: string, names: Record<string, string>): string {
  const found = Object.keys(names).find(part => userAgent.toLowerCase().includes(part));
  return found ? names[found]! : 'unknown';
}

export const read_my_auth_sessions_v1 = rpc({}, ({ db, me, session }) => ({
  ok: true,
  sessions: db(sessions)
    .where({ user_id: me })
    .map(({ id, platform, user_agent, last_seen_at }) => ({
      sessionId: id,
      current: id === session,
      platform,
      device: recognise(user_agent, devices),
      browser: recognise(user_agent, browsers),
      lastSeenAt: last_seen_at,
    })),
}));

/** The device learns of it from its row. */
function revoke({ db, me, session }: Ctx, isMeant: (id: string) => boolean) {
  const ended = db(sessions).delete(({ id, user_id }) => user_id === me && id !== session && isMeant(id));
  for (const { id } of ended) db(user_device_sessions).update({ auth_session_id: id }, { revoked_at: currentTime() });
  return { ok: true, revokedCount: ended.length };
}

export const revoke_my_auth_session_v1 = rpc({ p_session_id: uuid }, (ctx, { p_session_id }) =>
  revoke(ctx, id => id === p_session_id),
);
export const revoke_my_other_auth_sessions_v1 = rpc({}, ctx => revoke(ctx, () => true));
