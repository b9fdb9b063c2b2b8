import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { getCommunityAccess } from '../../rules/communityAccess.ts';

export const hubFilters = ['all', 'unread', 'manage'] as const;
export type CommunityHubFilter = (typeof hubFilters)[number];

export const listJoined = (communities: readonly WorkspaceCommunity[], userId: string): readonly WorkspaceCommunity[] =>
  communities.filter(
    community => isCommunityKindEnabled(community.kind) && getCommunityAccess(userId, community).isMember,
  );

interface Activity {
  unreadById: Readonly<Record<string, number>>;
  /** Communities with people in a voice room. */
  talking: ReadonlySet<string>;
}

/** Where most is going on: people who talk count for more than what is written. */
export const findSpotlight = (
  joined: readonly WorkspaceCommunity[],
  { unreadById, talking }: Activity,
): WorkspaceCommunity | undefined =>
  joined
    .map(community => ({ community, isTalking: talking.has(community.id), unread: unreadById[community.id] ?? 0 }))
    .filter(({ isTalking, unread }) => isTalking || unread > 0)
    .sort((one, other) => Number(other.isTalking) - Number(one.isTalking) || other.unread - one.unread)[0]?.community;

interface Choice {
  userId: string;
  filter: CommunityHubFilter;
  search: string;
  unreadById: Activity['unreadById'];
}

export function chooseCommunities(
  joined: readonly WorkspaceCommunity[],
  choice: Choice,
): readonly WorkspaceCommunity[] {
  const { userId, filter, search, unreadById } = choice;
  const query = toPlainLetters(search.trim());
  return joined.filter(community => {
    const { id, name, description } = community;
    if (!toPlainLetters(`${name} ${description ?? ''}`).includes(query)) return false;
    if (filter === 'unread') return (unreadById[id] ?? 0) > 0;
    return filter === 'all' || getCommunityAccess(userId, community).canOpenAdminPanel;
  });
}
