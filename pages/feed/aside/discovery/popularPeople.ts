import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';

const most = 5;
const liveliness: Readonly<Partial<Record<WorkspaceMember['status'], number>>> = { online: 3, idle: 2 };

/** Members of one's communities, first of all those who are here or followed, and nobody whom one has blocked. */
export function popularPeople(
  communities: readonly Pick<WorkspaceCommunity, 'members'>[],
  ownId: string,
  { followed, blocked }: Record<'followed' | 'blocked', readonly string[]>,
): readonly WorkspaceMember[] {
  const best = new Map<string, { member: WorkspaceMember; score: number }>();
  for (const member of communities.flatMap(({ members }) => members)) {
    const { userId, status } = member;
    const score = (liveliness[status] ?? 1) + Number(followed.includes(userId));
    const isWanted = userId !== ownId && !blocked.includes(userId);
    if (isWanted && score > (best.get(userId)?.score ?? 0)) best.set(userId, { member, score });
  }
  return [...best.values()]
    .sort((one, other) => other.score - one.score || one.member.displayName.localeCompare(other.member.displayName))
    .slice(0, most)
    .map(({ member }) => member);
}
