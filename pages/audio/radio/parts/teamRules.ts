import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { CommunityPermissionKey } from '#communities/rules/communityPermissionCatalog.ts';
import {
  type CommunityAccess,
  getCommunityAccess,
  hasCommunityPermission,
} from '#communities/rules/communityPermissions.ts';
import { getRoleCeiling } from '#communities/rules/roleHierarchy.ts';
import { keysOf } from '#core/values/keysOf.ts';
import type { RadioSession } from '../../catalogue/audioRecords.ts';
import type { RadioHostRole, RadioSessionHost } from '../radioTeam.ts';

/* What screens offer. The backend decides the same again. */

/** Whoever gives or takes one of these stands above it in the community. */
const ranks = { producer: 70, host: 50, co_host: 40 } as const satisfies Record<RadioHostRole, number>;
const roles = keysOf(ranks);

const holdsOne = (access: CommunityAccess, ...keys: readonly CommunityPermissionKey[]): boolean =>
  getRoleCeiling(access) >= 80 || keys.some(key => hasCommunityPermission(access, key));

/** Whoever makes a broadcast needs a role in the community that lets them. */
const fits = (access: CommunityAccess, role: RadioHostRole): boolean =>
  role === 'producer'
    ? holdsOne(access, 'manageCommunity', 'manageRadioHosts', 'manageRadioPrograms')
    : holdsOne(access, 'manageCommunity', 'hostRadio');

/** Its host, their team and those who manage the station. Other hosts leave it alone. */
export function runsBroadcast(
  access: CommunityAccess,
  { hostUserId }: Pick<RadioSession, 'hostUserId'>,
  team: readonly RadioSessionHost[],
): boolean {
  const given = team.find(({ userId }) => userId === access.userId)?.role;
  const role = hostUserId === access.userId ? 'host' : given;
  return holdsOne(access, 'manageCommunity', 'manageRadioCommunity') || (role !== undefined && fits(access, role));
}

/** People decide only about those below them, the owner about everybody. */
function mayDecide(
  access: CommunityAccess,
  { userId, role }: RadioSessionHost,
  community: WorkspaceCommunity,
): boolean {
  if (access.isOwner) return true;
  const level = getRoleCeiling(access);
  return (
    holdsOne(access, 'manageCommunity', 'manageRadioCommunity', 'manageRadioPrograms', 'manageRadioHosts') &&
    userId !== access.userId &&
    ranks[role] < level &&
    getRoleCeiling(getCommunityAccess(userId, community)) < level
  );
}

/** Whoever has planned a broadcast stays its host. */
export const mayTakeRole = (
  access: CommunityAccess,
  member: RadioSessionHost,
  { hostUserId }: Pick<RadioSession, 'hostUserId'>,
  community: WorkspaceCommunity,
): boolean => member.userId !== hostUserId && mayDecide(access, member, community);

/** Whom the person may give which role. Roles that nobody could have are left out. */
export function listCandidates(
  access: CommunityAccess,
  { hostUserId }: Pick<RadioSession, 'hostUserId'>,
  community: WorkspaceCommunity,
): ReadonlyMap<RadioHostRole, readonly string[]> {
  const others = community.members.map(({ userId }) => userId).filter(userId => userId !== hostUserId);
  const all = roles.map(role => {
    const isMeant = (userId: string) =>
      fits(getCommunityAccess(userId, community), role) && mayDecide(access, { userId, role }, community);
    return [role, others.filter(isMeant)] as const;
  });
  return new Map(all.filter(([, people]) => people.length > 0));
}
