import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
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
