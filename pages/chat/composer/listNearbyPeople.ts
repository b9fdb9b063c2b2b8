import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { WorkspaceMessage } from '../history/workspaceMessage.ts';
import type { MentionCandidate } from '../text/mentionClient.ts';

interface Surroundings {
  readonly writerId: string;
  readonly messages: readonly Pick<WorkspaceMessage, 'authorId'>[];
  readonly people: readonly WorkspaceMember[];
  readonly blocked: readonly string[];
  canRead(person: WorkspaceMember): boolean;
}

const mostShown = 8;

/** Whom somebody may mean before they have typed a letter: whoever wrote last comes first. */
export function listNearbyPeople({ writerId, messages, people, blocked, canRead }: Surroundings): MentionCandidate[] {
  const lastWords = new Map(messages.map(({ authorId }, index) => [authorId, index]));
  const orderOf = ({ userId }: WorkspaceMember) => lastWords.get(userId) ?? -1;
  const found: MentionCandidate[] = [];
  for (const person of people.toSorted((one, other) => orderOf(other) - orderOf(one))) {
    if (found.length === mostShown) break;
    const { userId, username: handle, displayName } = person;
    if (userId === writerId || blocked.includes(userId) || !canRead(person)) continue;
    found.push({ userId, handle, displayName, rank: 2, noteCode: null });
  }
  return found;
}
