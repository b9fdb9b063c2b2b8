import { currentTime, type Row } from '../../core/schema.ts';
import { operator_roles } from './operators.ts';
import type { ReadSource } from './readSource.ts';

function statusOf({ revoked_at, expires_at }: Row<typeof operator_roles>): string {
  if (revoked_at) return 'revoked';
  return expires_at && expires_at <= currentTime() ? 'expired' : 'active';
}

export const roleSource: ReadSource = {
  permission: 'roles.read',
  items: db =>
    db(operator_roles)
      .where({})
      .map(role => ({
        id: role.id,
        label: role.role_key,
        detail: role.scope_type,
        status: statusOf(role),
        createdAt: role.created_at,
      })),
  count: db => ({ total: db(operator_roles).size }),
  describe(db, _, id) {
    const role = db(operator_roles).get(id);
    return (
      role && {
        kind: 'role_assignment',
        id,
        userId: role.user_id,
        roleKey: role.role_key,
        scopeType: role.scope_type,
        expiresAt: role.expires_at,
        revokedAt: role.revoked_at,
        grantedBy: role.granted_by,
        createdAt: role.created_at,
      }
    );
  },
};
