import { useMemo } from 'react';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useAuthors } from '#people/members/useAuthors.ts';

const nobodyKnown: { members: readonly WorkspaceMember[] } = { members: [] };

/** People by their ids, wherever they belong. Whoever isn't known yet is missing. */
export function usePeople(userIds: readonly string[]): (userId: string) => WorkspaceMember | undefined {
  const key = userIds.join();
  const wanted = useMemo(() => (key ? key.split(',').map(authorId => ({ authorId })) : []), [key]);
  const { members } = useAuthors(nobodyKnown, wanted);
  return userId => members.find(member => member.userId === userId);
}
