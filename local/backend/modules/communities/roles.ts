import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { fail, int, json, list, text, uuid } from '../../core/schema.ts';
import { audit_log } from './auditLog.ts';
import {
  community_member_roles,
  community_members,
  membership,
  ownsCommunity,
  type Role,
  requirePermission,
  roles,
  rolesOf,
} from './communities.ts';
import { tellMember } from './tellMember.ts';

/** Whoever manages roles does so below their own, and passes on only what they hold. */
function managerOf(db: Database, community_id: string, user: string) {
  requirePermission(db, user, 'manageRoles', community_id);
  const isOwner = ownsCommunity(db, community_id, user);
  const held = rolesOf(db, membership(db, community_id, user)!);
  const level = isOwner ? 101 : Math.max(...held.map(role => role.level));
  return {
    requireBelow(...others: { level: number; system_key?: Role['system_key'] }[]): void {
      if (others.some(role => role.system_key === 'owner')) fail('OWNER_ROLE_TRANSFER_REQUIRED', '42501');
      if (others.some(role => role.level < 0 || role.level >= level)) fail('ROLE_HIERARCHY_DENIED', '42501');
    },
    requireOwn(permissions: Record<string, boolean>): void {
      const granted = Object.keys(permissions).filter(key => permissions[key]);
      if (!isOwner && granted.some(key => !held.some(role => role.permissions[key]))) {
        fail('PERMISSION_DELEGATION_DENIED', '42501');
      }
    },
  };
}

function requireRole(db: Database, community_id: string, id: string): Role {
  return db(roles).find({ id, community_id }) ?? fail('ROLE_ASSIGNMENT_INVALID');
}

interface RoleChange {
  community_id: string;
  actor_id: string;
  target_type: 'role' | 'member';
  target_id: string;
  reason: string | null;
}
const record = (db: Database, change: RoleChange) => db(audit_log).insert({ ...change, action_type: 'role_change' });

const written = {
  target_community_id: uuid,
  target_name: text,
  target_color: text,
  target_icon: text.null,
  target_level: int,
  target_permissions: json<Record<string, boolean>>(),
  change_reason: text.null,
};

function readRole(args: {
  target_name: string;
  target_color: string;
  target_icon: string | null;
  target_level: number;
}) {
  const name = args.target_name.trim();
  if (!name || name.length > 40 || !/^#[0-9a-f]{6}$/i.test(args.target_color)) fail('ROLE_INVALID', '23514');
  return { name, color: args.target_color, icon: args.target_icon, level: args.target_level };
}
const reservedNames = ['owner', 'admin', 'moderator'];

export const create_community_role = rpc(written, ({ db, me }, { target_community_id: community_id, ...args }) => {
  const manager = managerOf(db, community_id, me);
  const role = readRole(args);
  if (role.level > 99 || reservedNames.includes(role.name.toLowerCase())) fail('SYSTEM_ROLE_MUTATION_FORBIDDEN');
  manager.requireBelow(role);
  manager.requireOwn(args.target_permissions);
  const last = Math.max(
    0,
    ...db(roles)
      .where({ community_id })
      .map(other => other.display_order),
  );
  const permissions = args.target_permissions;
  const created = db(roles).insert({ ...role, community_id, permissions, display_order: last + 100 });
  record(db, { community_id, actor_id: me, target_type: 'role', target_id: created.id, reason: args.change_reason });
  return [created];
});

export const update_community_role = rpc(
  { ...written, target_role_id: uuid },
  ({ db, me }, { target_community_id: community_id, target_role_id, ...args }) => {
    const manager = managerOf(db, community_id, me);
    const role = requireRole(db, community_id, target_role_id);
    const next = readRole(args);
    manager.requireBelow(role, next);
    manager.requireOwn(args.target_permissions);
    if (role.system_key ? next.name !== role.name : reservedNames.includes(next.name.toLowerCase())) {
      fail('SYSTEM_ROLE_MUTATION_FORBIDDEN');
    }
    record(db, { community_id, actor_id: me, target_type: 'role', target_id: role.id, reason: args.change_reason });
    return db(roles).update({ id: role.id }, { ...next, permissions: args.target_permissions });
  },
);

export const swap_community_role_order = rpc(
  { target_community_id: uuid, target_role_id: uuid, adjacent_role_id: uuid, change_reason: text.null },
  ({ db, me }, { target_community_id: community_id, target_role_id, adjacent_role_id, change_reason: reason }) => {
    const one = requireRole(db, community_id, target_role_id);
    const other = requireRole(db, community_id, adjacent_role_id);
    managerOf(db, community_id, me).requireBelow(one, other);
    record(db, { community_id, actor_id: me, target_type: 'role', target_id: one.id, reason });
    return [
      ...db(roles).update({ id: one.id }, { display_order: other.display_order }),
      ...db(roles).update({ id: other.id }, { display_order: one.display_order }),
    ];
  },
);

export const delete_community_role = rpc(
  { target_community_id: uuid, target_role_id: uuid, change_reason: text.null },
  ({ db, me }, { target_community_id: community_id, target_role_id, change_reason: reason }) => {
    const role = requireRole(db, community_id, target_role_id);
    managerOf(db, community_id, me).requireBelow(role);
    if (role.system_key || role.is_default) fail('SYSTEM_ROLE_MUTATION_FORBIDDEN');
    if (db(community_member_roles).has({ role_id: role.id })) fail('ROLE_IN_USE');
    db(roles).delete({ id: role.id });
    record(db, { community_id, actor_id: me, target_type: 'role', target_id: role.id, reason });
    return true;
  },
);

export const set_community_member_roles = rpc(
  { target_community_id: uuid, target_member_id: uuid, target_role_ids: list(uuid), change_reason: text.null },
  ({ db, me }, { target_community_id: community_id, target_member_id: member_id, target_role_ids, ...args }) => {
    const manager = managerOf(db, community_id, me);
    const member = db(community_members).find({ id: member_id, community_id });
    if (!member) return fail('MEMBER_UNAVAILABLE');
    if (member.user_id === me) fail('SELF_ROLE_CHANGE_FORBIDDEN', '42501');
    if (ownsCommunity(db, community_id, member.user_id)) fail('OWNER_ROLE_TRANSFER_REQUIRED', '42501');
    const next = [...new Set(target_role_ids)].map(role => requireRole(db, community_id, role));
    const [primary] = next.toSorted((one, other) => other.level - one.level);
    if (!primary) return fail('ROLE_ASSIGNMENT_INVALID');
    const before = rolesOf(db, member);
    manager.requireBelow(...before, ...next);
    for (const role of next) manager.requireOwn(role.permissions);
    db(community_member_roles).delete({ member_id });
    for (const { id: role_id } of next) {
      db(community_member_roles).insert({ member_id, role_id, community_id, is_primary: role_id === primary.id });
    }
    db(community_members).update({ id: member_id }, { role_id: primary.id });
    const reason = args.change_reason;
    record(db, { community_id, actor_id: me, target_type: 'member', target_id: member.user_id, reason });
    const isHigher = before.every(role => role.level < primary.level);
    if (isHigher && (primary.system_key === 'admin' || primary.system_key === 'moderator')) {
      tellMember(db, { community_id, actor_id: me, recipient_id: member.user_id, change: 'promoted' });
    }
    return [{ primary_role_id: primary.id, role_ids: next.map(role => role.id) }];
  },
);
