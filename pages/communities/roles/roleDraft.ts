import { cutText } from '#core/values/cutText.ts';
import { failure } from '#core/values/serviceResult.ts';
import type { CommunityKind } from '../records/communityKind.ts';
import type { CommunityRoleRecord } from '../records/roleRecord.ts';
import { getPermissionKeys } from '../rules/communityPermissionCatalog.ts';
import { type CommunityAccess, hasCommunityPermission } from '../rules/communityPermissions.ts';
import { getRoleCeiling } from '../rules/roleHierarchy.ts';

/** A role as somebody edits it. */
export interface RoleDraft {
  readonly name: string;
  readonly color: string;
  readonly icon?: string | undefined;
  readonly level: number;
  readonly capabilities: readonly string[];
}

const RESERVED_ROLE_NAMES = ['owner', 'admin', 'moderator'];
const longestName = 40;

/** What keeps the person from saving the draft; undefined when nothing does. The backend holds to the same rules. */
export function validateRoleDraft(
  kind: CommunityKind,
  access: CommunityAccess,
  draft: RoleDraft,
  systemKey: CommunityRoleRecord['systemKey'] = null,
) {
  const name = draft.name.trim();
  if (!hasCommunityPermission(access, 'manageRoles')) {
    return failure('PERMISSION_DENIED', 'You do not have permission to manage roles.');
  }
  if (!name || name.length > longestName || !/^#[\da-f]{6}$/i.test(draft.color)) {
    return failure('ROLE_INVALID', 'Enter a role name and valid color.');
  }
  if (!systemKey && RESERVED_ROLE_NAMES.includes(name.toLowerCase())) {
    return failure('ROLE_NAME_RESERVED', 'That role name is reserved for built-in roles.');
  }
  if (draft.level < 0 || draft.level >= Math.min(getRoleCeiling(access), 100)) {
    return failure('ROLE_HIERARCHY_DENIED', 'Role position must remain below your own role.');
  }
  return validateDelegation(kind, access, draft.capabilities);
}

/** Nobody gives away what they don't hold. Permissions that this version doesn't know are left to the backend. */
export function validateDelegation(kind: CommunityKind, access: CommunityAccess, capabilities: readonly string[]) {
  const granted = getPermissionKeys(kind).filter(key => capabilities.includes(key));
  if (access.isOwner || granted.every(key => hasCommunityPermission(access, key))) return undefined;
  return failure('PERMISSION_DELEGATION_DENIED', 'You cannot grant a permission you do not have.');
}

/** All permissions that a role of this kind of community can hold, granted or not. */
export const buildRolePermissionValues = (
  kind: CommunityKind,
  capabilities: readonly string[],
): Record<string, boolean> => Object.fromEntries(getPermissionKeys(kind).map(key => [key, capabilities.includes(key)]));

/** A name for a copy that no other role has. What makes it different is never cut off. */
export function duplicateRoleName(name: string, roles: readonly Pick<CommunityRoleRecord, 'name'>[]): string {
  const taken = new Set(roles.map(role => role.name.toLowerCase()));
  let copy = cutText(`${name} copy`, longestName).trim();
  for (let count = 2; taken.has(copy.toLowerCase()); count++) {
    const suffix = ` copy ${count}`;
    copy = cutText(name, longestName - suffix.length).trimEnd() + suffix;
  }
  return copy;
}
