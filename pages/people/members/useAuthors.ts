import { useEffect, useMemo } from 'react';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pastMembers } from './pastMembers.ts';

type Roster = Pick<WorkspaceCommunity, 'members' | 'memberRosterCoverage'>;

/** A community whose members include those who said something there and have left since. */
export function useAuthors<Place extends Roster>(place: Place, said: readonly { readonly authorId: string }[]): Place {
  const { members, memberRosterCoverage } = place;
  const past = useShell().use(pastMembers);
  // Apart from the next step, which each message takes again.
  const known = useMemo(() => new Set(members.map(member => member.userId)), [members]);
  const missing = useMemo(() => {
    // Until all members are there, most of the missing are no past ones.
    if (memberRosterCoverage === 'partial') return [];
    return [...new Set(said.map(({ authorId }) => authorId))].filter(id => !known.has(id));
  }, [known, memberRosterCoverage, said]);
  useEffect(() => void past.look(missing), [past, missing]);
  const found = useStoreValue(past, known => missing.map(id => known.get(id)));
  return useMemo(() => {
    if (!found.length) return place;
    return {
      ...place,
      members: [...place.members, ...found.filter(member => member != null)],
      memberRosterCoverage: found.includes(undefined) ? 'partial' : undefined,
    };
  }, [place, found]);
}
