import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { findMemberRole, isOwnerRole } from '../rules/memberRoles.ts';

type Roster = Pick<WorkspaceCommunity, 'members' | 'ownerId' | 'currentUserMembershipUserId' | 'roles'>;
type Described = Pick<WorkspaceMember, 'displayName' | 'username' | 'status' | 'statusText' | 'roleId'>;

/** What people read of somebody whose membership isn't listed. */
interface RosterTexts {
  readonly owner: string;
  readonly ownerRole: string;
  readonly you: string;
}

const rosterMemberEntry = (userId: string, described: Described): WorkspaceMember => ({
  id: `roster-${userId}`,
  userId,
  avatarSeed: userId,
  roleIds: [described.roleId],
  bio: '',
  ...described,
});

/** The members with the owner and the signed-in person, who belong there even where the backend doesn't list them. */
export function buildMemberRoster(community: Roster, texts: RosterTexts): readonly WorkspaceMember[] {
  const { members, ownerId, currentUserMembershipUserId: ownId, roles } = community;
  const isListed = (userId: string) => members.some(member => member.userId === userId);
  const ownerRole = roles.find(isOwnerRole) ?? roles[0];
  const missing: WorkspaceMember[] = [];
  if (ownerId && !isListed(ownerId)) {
    missing.push(
      rosterMemberEntry(ownerId, {
        displayName: texts.owner,
        username: 'owner',
        status: 'offline',
        statusText: texts.ownerRole,
        roleId: ownerRole?.id ?? 'owner',
      }),
    );
  }
  if (ownId && ownId !== ownerId && !isListed(ownId)) {
    missing.push(
      rosterMemberEntry(ownId, {
        displayName: texts.you,
        username: 'member',
        status: 'online',
        statusText: 'Member',
        roleId: (findMemberRole(roles) ?? ownerRole)?.id ?? 'member',
      }),
    );
  }
  return missing.length ? [...members, ...missing] : members;
}
