import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { getCommunityAccess } from '../../rules/communityPermissions.ts';

export const hubFilters = ['all', 'unread', 'live', 'manage'] as const;
export type CommunityHubFilter = (typeof hubFilters)[number];

export const listJoined = (communities: readonly WorkspaceCommunity[], userId: string): readonly WorkspaceCommunity[] =>
  communities.filter(
    community => isCommunityKindEnabled(community.kind) && getCommunityAccess(userId, community).isMember,
  );

interface Activity {
  unreadById: Readonly<Record<string, number>>;
  /** Communities in which somebody is live. */
  live: ReadonlySet<string>;
  /** Communities with people in a voice room. */
  talking: ReadonlySet<string>;
}

/** Where most is going on: a stream counts for more than people who talk, and they for more than what is written. */
export const findSpotlight = (
  joined: readonly WorkspaceCommunity[],
  { unreadById, live, talking }: Activity,
): WorkspaceCommunity | undefined =>
  joined
    .map(community => {
      const { id } = community;
      return { community, isLive: live.has(id), isTalking: talking.has(id), unread: unreadById[id] ?? 0 };
    })
    .filter(({ isLive, isTalking, unread }) => isLive || isTalking || unread > 0)
    .sort(
      (one, other) =>
        Number(other.isLive) - Number(one.isLive) ||
        Number(other.isTalking) - Number(one.isTalking) ||
        other.unread - one.unread,
    )[0]?.community;

interface Choice extends Pick<Activity, 'unreadById' | 'live'> {
  userId: string;
  filter: CommunityHubFilter;
  search: string;
}

export function chooseCommunities(
  joined: readonly WorkspaceCommunity[],
  choice: Choice,
): readonly WorkspaceCommunity[] {
  const { userId, filter, search, unreadById, live } = choice;
  const query = toPlainLetters(search.trim());
  return joined.filter(community => {
    const { id, name, description } = community;
    if (!toPlainLetters(`${name} ${description ?? ''}`).includes(query)) return false;
    if (filter === 'unread') return (unreadById[id] ?? 0) > 0;
    if (filter === 'live') return live.has(id);
    return filter === 'all' || getCommunityAccess(userId, community).canOpenAdminPanel;
  });
}
