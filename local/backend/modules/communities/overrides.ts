import { rpc } from '../../core/module.ts';
import { fail, oneOf, text, uuid } from '../../core/schema.ts';
import { audit_log } from './auditLog.ts';
import { channels, community_permission_overrides, isMember, requirePermission, roles } from './communities.ts';

const scope = { target_community_id: uuid, target_scope_type: oneOf('channel'), target_scope_id: uuid };

export const list_community_permission_overrides_for_scope = rpc(scope, ({ db, me }, args) => {
  if (!isMember(db, args.target_community_id, me)) fail('PERMISSION_DENIED', '42501');
  const { target_community_id: community_id, target_scope_id: scope_id } = args;
  return db(community_permission_overrides).where({ community_id, scope_id });
});

/** "inherit" takes the override away. */
export const set_community_permission_override = rpc(
  {
    ...scope,
    target_role_id: uuid,
    target_permission: text,
    target_effect: oneOf('allow', 'deny', 'inherit'),
    change_reason: text.null,
  },
  ({ db, me }, { target_community_id: community_id, target_effect: effect, ...args }) => {
    requirePermission(db, me, 'managePermissionOverrides', community_id);
    const { target_scope_id: scope_id, target_role_id: role_id, target_permission: permission_key } = args;
    const isKnown = db(channels).has({ id: scope_id, community_id }) && db(roles).has({ id: role_id, community_id });
    if (!isKnown) fail('PERMISSION_OVERRIDE_INVALID', '23514');
    const override = { scope_id, role_id, permission_key };
    if (effect === 'inherit') db(community_permission_overrides).delete(override);
    else
      db(community_permission_overrides).upsert({ ...override, community_id, effect }, [
        'scope_id',
        'role_id',
        'permission_key',
      ]);
    db(audit_log).insert({
      community_id,
      actor_id: me,
      action_type: 'channel_update',
      target_type: 'channel',
      target_id: scope_id,
      reason: args.change_reason,
    });
  },
);
