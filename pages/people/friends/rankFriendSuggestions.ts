import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';

type Candidate = Pick<WorkspaceMember, 'userId' | 'displayName' | 'isBot' | 'roleId'>;
interface SharedPlace extends Pick<WorkspaceCommunity, 'roles'> {
  readonly members: readonly Pick<WorkspaceMember, 'userId' | 'roleId'>[];
}

interface SuggestionFacts<Person extends Candidate> {
  currentUserId: string;
  followedUserIds: readonly string[];
  blockedUserIds: readonly string[];
  candidates: readonly Person[];
  communities: readonly SharedPlace[];
  accessibleMentions: readonly {
    readonly createdAt: string;
    readonly authorId: string;
    readonly mentionedUserIds: readonly string[];
    readonly popularityScore?: number;
  }[];
  nowMs?: number;
  limit?: number;
}

export interface RankedFriendSuggestion<Person> {
  readonly member: Person;
  readonly score: number;
  /** In English. */
  readonly reasons: readonly string[];
}

const recentTime = 30 * 86_400_000;
const clamp = (value: number, low: number, high: number) => Math.min(high, Math.max(low, value));

/** Whom the person may know from their communities, the likeliest first. */
export function rankFriendSuggestions<Person extends Candidate>(
  facts: SuggestionFacts<Person>,
): RankedFriendSuggestion<Person>[] {
  const { currentUserId, followedUserIds, blockedUserIds, communities, nowMs = Date.now(), limit = 10 } = facts;
  const recent = facts.accessibleMentions.filter(({ createdAt }) => Date.parse(createdAt) >= nowMs - recentTime);
  const passedOver = new Set([currentUserId, ...followedUserIds, ...blockedUserIds]);
  const people = new Map(facts.candidates.map(person => [person.userId, person]));

  const rank = (member: Person): RankedFriendSuggestion<Person>[] => {
    const find = ({ members }: SharedPlace, id: string) => members.find(one => one.userId === id);
    const shared = communities.filter(place => find(place, currentUserId) && find(place, member.userId));
    if (passedOver.has(member.userId) || member.isBot || !shared.length) return [];
    const roleMatches = shared.filter(place => {
      const nameOf = (roleId: string | undefined) => place.roles.find(role => role.id === roleId)?.name;
      const own = nameOf(find(place, currentUserId)?.roleId);
      return own !== undefined && own === nameOf(member.roleId);
    }).length;
    const mentions = recent.filter(
      ({ authorId, mentionedUserIds }) => authorId === member.userId || mentionedUserIds.includes(member.userId),
    );
    const popularity = mentions.reduce((sum, { popularityScore = 0 }) => sum + clamp(popularityScore, 0, 100), 0);
    const score =
      Math.min(shared.length, 3) * 20 +
      Math.min(roleMatches, 2) * 8 +
      Math.min(mentions.length, 5) * 5 +
      Math.min(popularity / 20, 20);
    const reasons = [
      `${shared.length} mutual ${shared.length === 1 ? 'community' : 'communities'}`,
      ...(roleMatches ? ['Relevant community role'] : []),
      ...(mentions.length ? ['Recent visible mentions'] : []),
    ];
    return [{ member, score, reasons }];
  };

  return [...people.values()]
    .flatMap(rank)
    .sort(
      (one, other) =>
        other.score - one.score ||
        one.member.displayName.localeCompare(other.member.displayName) ||
        one.member.userId.localeCompare(other.member.userId),
    )
    .slice(0, clamp(limit, 1, 20));
}
