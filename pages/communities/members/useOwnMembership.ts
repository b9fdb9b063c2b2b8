import { useMemo } from 'react';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { type PresencePreference, presenceControl } from '#shell/chrome/presenceControl.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

const invisible = createStore<PresencePreference>('invisible');

/**
 * The members of a community, with the signed-in person as they know themselves: under their name before the others have
 * loaded, and at once as they let others see them.
 */
export function useOwnMembership(members: readonly WorkspaceMember[]): readonly WorkspaceMember[] {
  const { use, userId } = useShell();
  const preference = useStoreValue(use(presenceControl) ?? invisible);
  const profile = useStoreValue(use(ownProfileStore));
  return useMemo(() => {
    const own = members.find(member => member.userId === userId);
    if (!own) return members;
    const known = {
      ...own,
      displayName: own.displayName || (profile?.displayName ?? ''),
      avatarUrl: own.avatarUrl ?? profile?.avatarUrl ?? undefined,
      status: preference === 'invisible' ? own.status : preference,
    };
    return members.map(member => (member === own ? known : member));
  }, [members, preference, profile, userId]);
}
