import type { WorkspaceCommunity, WorkspaceMember } from '../../records/workspaceCommunity.ts';
import { getMemberRoles, isOwnerRole } from '../../rules/memberRoles.ts';

export const groupNames = ['owners', 'admins', 'moderators', 'online', 'offline'] as const;
export type GroupName = (typeof groupNames)[number];

type Roster = Pick<WorkspaceCommunity, 'ownerId' | 'roles'>;

function groupOf(member: WorkspaceMember, community: Roster): GroupName {
  const [role] = getMemberRoles(member, community);
  if (member.userId === community.ownerId || (role && isOwnerRole(role))) return 'owners';
  if (role?.systemKey === 'admin') return 'admins';
  if (role?.systemKey === 'moderator') return 'moderators';
  return member.status === 'offline' ? 'offline' : 'online';
}

/** Who looks after the community stands first, then who is there. Within a group the order stays. */
export const groupMembers = (
  members: readonly WorkspaceMember[],
  community: Roster,
): ReadonlyMap<GroupName, readonly WorkspaceMember[]> => Map.groupBy(members, member => groupOf(member, community));

/** A member is also found by what they do there. */
export function searchMembers(
  members: readonly WorkspaceMember[],
  roles: WorkspaceCommunity['roles'],
  search: string,
): readonly WorkspaceMember[] {
  const query = search.trim().toLowerCase();
  if (!query) return members;
  const roleNames = new Map(roles.map(role => [role.id, role.name]));
  return members.filter(({ displayName, username, statusText, status, roleId }) =>
    [displayName, username, statusText, status, roleNames.get(roleId)].join(' ').toLowerCase().includes(query),
  );
}
