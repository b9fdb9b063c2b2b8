import type { ServiceResult } from '#core/values/serviceResult.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { FoundPersonActions } from '#people/search/FoundPersonActions.tsx';
import { type PersonSearchResult, peopleSearchService } from '#people/search/peopleSearchService.ts';
import { usePersonActions } from '#people/search/usePersonActions.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { FoundThing } from './discoverySources.ts';

const PersonActions = ({ person }: { person: PersonSearchResult }) => (
  <FoundPersonActions person={person} {...usePersonActions()} />
);

/** People by a part of their name, without those whom the person has blocked. */
export async function findPeople(shell: Shell, query: string): Promise<ServiceResult<readonly FoundThing[]>> {
  const people = await shell.use(peopleSearchService).searchByIdentity(query);
  if (!people.ok) return people;
  const blocked = shell.use(blockedUserIds).getSnapshot();
  return {
    ok: true,
    data: people.data
      .filter(({ userId }) => !blocked.includes(userId))
      .map(person => ({
        id: person.userId,
        title: person.displayName,
        detail: `@${person.username}`,
        start: <MemberAvatar member={person} size={34} imageAlt="" />,
        actions: <PersonActions person={person} />,
        open: () => void openProfile(shell, person.userId, person),
      })),
  };
}
