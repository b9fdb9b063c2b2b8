import { useMemo } from 'react';
import { useLostSight } from '#core/network/useLostSight.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { type PresencePreference, presenceControl } from '#shell/chrome/presenceControl.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

const invisible = createStore<PresencePreference>('invisible');

/**
 * The members of a community, with the signed-in person as they know themselves: under their name before the others have
 * loaded, and at once as they let others see them. After a while without a connection nobody is known to be there.
 */
export function useShownMembers(members: readonly WorkspaceMember[]): readonly WorkspaceMember[] {
  const { use, userId } = useShell();
  const preference = useStoreValue(use(presenceControl) ?? invisible);
  const profile = useStoreValue(use(ownProfileStore));
  const isLost = useLostSight();
  return useMemo(() => {
    const own = members.find(member => member.userId === userId);
    const known = own && {
      ...own,
      displayName: own.displayName || (profile?.displayName ?? ''),
      avatarUrl: own.avatarUrl ?? profile?.avatarUrl ?? undefined,
      status: preference === 'invisible' ? own.status : preference,
    };
    const named = known ? members.map(member => (member === own ? known : member)) : members;
    return isLost ? named.map(member => ({ ...member, status: 'offline' })) : named;
  }, [members, isLost, preference, profile, userId]);
}
