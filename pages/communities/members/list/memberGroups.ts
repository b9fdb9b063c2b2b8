import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { getMemberRoles, isOwnerRole } from '../../rules/memberRoles.ts';

export const groupNames = ['owners', 'admins', 'moderators', 'online', 'offline'] as const;
export type GroupName = (typeof groupNames)[number];

type Roster = Pick<WorkspaceCommunity, 'ownerId' | 'roles'>;

type Rank = Exclude<GroupName, 'online' | 'offline'> | undefined;

/** Roles of older communities are known only by their name, or by an id that says it. */
function rankOf(member: WorkspaceMember, community: Roster): Rank {
  const [role] = getMemberRoles(member, community);
  if ((role && isOwnerRole(role)) || member.roleId === 'owner') return 'owners';
  if (role?.systemKey === 'admin' || role?.name === 'Admin' || member.roleId === 'admin') return 'admins';
  const isModerator = role?.systemKey === 'moderator' || role?.name === 'Moderator' || member.roleId === 'mod';
  return isModerator ? 'moderators' : undefined;
}

/** Who looks after the community stands first, then who is there. Within a group the order stays. */
export function groupMembers(
  members: readonly WorkspaceMember[],
  community: Roster,
): ReadonlyMap<GroupName, readonly WorkspaceMember[]> {
  // Thousands of members hold the same few roles.
  const ranks = new Map<string, Rank>();
  return Map.groupBy(members, member => {
    if (member.userId === community.ownerId) return 'owners';
    const roles = `${member.roleId} ${member.roleIds}`;
    if (!ranks.has(roles)) ranks.set(roles, rankOf(member, community));
    return ranks.get(roles) ?? (member.status === 'offline' ? 'offline' : 'online');
  });
}
