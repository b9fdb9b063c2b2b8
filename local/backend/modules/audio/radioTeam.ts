import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { fail, int, uuid } from '../../core/schema.ts';
import { audit_log } from '../communities/auditLog.ts';
import { isMember, levelOf, may, ownsCommunity } from '../communities/communities.ts';
import { requireHigherRole } from '../communities/moderation.ts';
import { type Broadcast, fitsHostRole, type HostRole, hostRole, radio_session_hosts } from './audio.ts';
import { note, requireBroadcast } from './radioBroadcasts.ts';

/** Whoever gives or takes one of these stands above it in the community. */
const ranks = { producer: 70, host: 50, co_host: 40 } as const satisfies Record<HostRole, number>;

const managing = ['manageCommunity', 'manageRadioCommunity', 'manageRadioPrograms', 'manageRadioHosts'] as const;

/** People decide only about those below them, the owner about everybody. */
function requireAuthority(db: Database, me: string, { community_id }: Broadcast, user: string, role: HostRole): void {
  if (ownsCommunity(db, community_id, me)) return;
  const level = levelOf(db, community_id, me);
  const isManager = level >= 80 || managing.some(key => may(db, me, key, { community_id }));
  if (!isManager || me === user) fail('PERMISSION_DENIED', '42501');
  if (ranks[role] >= level) fail('ROLE_HIERARCHY', '42501');
  requireHigherRole(db, community_id, me, user);
}

const member = { target_session_id: uuid, target_user_id: uuid };

export const assign_radio_session_host = rpc(
  { ...member, target_host_role: hostRole },
  ({ db, me }, { target_session_id: radio_session_id, target_user_id: user_id, target_host_role: host_role }) => {
    const broadcast = requireBroadcast(db, me, radio_session_id);
    requireAuthority(db, me, broadcast, user_id, host_role);
    const isFit = isMember(db, broadcast.community_id, user_id) && fitsHostRole(db, user_id, host_role, broadcast);
    if (!isFit || broadcast.host_user_id === user_id) fail('RADIO_HOST_INVALID', '23514');
    const place = { radio_session_id, user_id };
    db(radio_session_hosts).upsert({ ...place, host_role, assigned_by: me }, ['radio_session_id', 'user_id']);
    note(db, me, broadcast, 'radio_host_assignment', `Assigned ${user_id} as ${host_role}`);
    return true;
  },
);

/** False when somebody else was faster. Who has planned a broadcast stays its host. */
export const remove_radio_session_host = rpc(member, ({ db, me }, args) => {
  const { target_session_id: radio_session_id, target_user_id: user_id } = args;
  const broadcast = requireBroadcast(db, me, radio_session_id);
  const place = { radio_session_id, user_id };
  const given = db(radio_session_hosts).find(place);
  if (!given) return false;
  requireAuthority(db, me, broadcast, user_id, given.host_role);
  db(radio_session_hosts).delete(place);
  note(db, me, broadcast, 'radio_host_removal', `Removed ${user_id} from ${given.host_role}`);
  return true;
});

/** The newest first. It begins with the plan. */
export const list_radio_session_audit = rpc({ target_session_id: uuid, result_limit: int }, ({ db, me }, args) => {
  const { id, host_user_id: actor_id, created_at } = requireBroadcast(db, me, args.target_session_id);
  const planned = { action_type: 'community_update', target_type: 'radio_session_create', reason: null };
  const entries = db(audit_log)
    .where({ target_id: id })
    .map(({ id, actor_id, action_type, target_type, reason, created_at }) => {
      return { id, actor_id, action_type, target_type, reason, created_at };
    });
  return [{ id, actor_id, ...planned, created_at }, ...entries].reverse().slice(0, Math.min(args.result_limit, 30));
});
