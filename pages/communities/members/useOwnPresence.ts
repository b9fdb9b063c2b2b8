import { useMemo } from 'react';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { type PresencePreference, presenceControl } from '#shell/chrome/presenceControl.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { WorkspaceMember } from '../records/workspaceCommunity.ts';

const invisible = createStore<PresencePreference>('invisible');

/** People see of themselves at once what they let others see. */
export function useOwnPresence(members: readonly WorkspaceMember[]): readonly WorkspaceMember[] {
  const { use, userId } = useShell();
  const control = use(presenceControl);
  const preference = useStoreValue(control ?? invisible);
  return useMemo(
    () =>
      preference === 'invisible'
        ? members
        : members.map(member => (member.userId === userId ? { ...member, status: preference } : member)),
    [members, preference, userId],
  );
}
