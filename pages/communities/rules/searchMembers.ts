import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';

/** A member is also found by what they do there. */
export function searchMembers(
  members: readonly WorkspaceMember[],
  roles: WorkspaceCommunity['roles'],
  search: string,
): readonly WorkspaceMember[] {
  const query = search.trim().toLowerCase();
  if (!query) return members;
  const roleNames = new Map(roles.map(role => [role.id, role.name]));
  return members.filter(({ displayName, username, statusText, status, roleId, roleIds = [roleId] }) =>
    [displayName, username, statusText, status, ...roleIds.map(id => roleNames.get(id))]
      .join(' ')
      .toLowerCase()
      .includes(query),
  );
}
