import { useStoreValue } from '#core/state/useStoreValue.ts';
import { friendService } from '#people/relations/friendService.ts';
import type { FriendPerson } from '#people/relations/friendState.ts';
import { partedPeople } from '#people/relations/partedPeople.ts';
import { fitsIdentity } from '#people/search/fitsIdentity.ts';
import type { PersonSearchResult } from '#people/search/peopleSearchService.ts';
import { usePeopleSearch } from '#people/search/usePeopleSearch.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

export type PersonToBefriend = FriendPerson & Partial<Pick<PersonSearchResult, 'friendRequestAllowed'>>;

/** People of shared communities, whoever has asked or been asked already, and whomever a search finds beyond them. */
export function usePeopleToBefriend(search: string): readonly PersonToBefriend[] {
  const { use, userId: ownId } = useShell();
  const { friends, requests, suggestions } = useStoreValue(use(friendService));
  const parted = useStoreValue(use(partedPeople));
  const found = usePeopleSearch(search);
  const hidden = new Set([...parted, ...requests.map(({ userId }) => userId)]);
  const met = suggestions.filter(one => one.mutualCommunityCount > 0 && !hidden.has(one.userId));
  const near = [...requests, ...met].filter(person => fitsIdentity(search, person));
  const known = new Set([ownId, ...[...friends, ...near].map(({ userId }) => userId)]);
  const others = found.state === 'there' ? found.data.filter(({ userId }) => !known.has(userId)) : [];
  // In an order that stays when somebody is asked.
  return [...near, ...others].sort((one, other) => one.displayName.localeCompare(other.displayName));
}
