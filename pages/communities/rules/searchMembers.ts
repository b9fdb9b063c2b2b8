import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';

/** A member is also found by what they do there. */
export function searchMembers(
  members: readonly WorkspaceMember[],
  roles: WorkspaceCommunity['roles'],
  search: string,
): readonly WorkspaceMember[] {
  const query = toPlainLetters(search.trim());
  if (!query) return members;
  const roleNames = new Map(roles.map(role => [role.id, role.name]));
  return members.filter(({ displayName, username, statusText, status, roleId, roleIds = [roleId] }) =>
    toPlainLetters(
      [displayName, username, statusText, status, ...roleIds.map(id => roleNames.get(id))].join(' '),
    ).includes(query),
  );
}
