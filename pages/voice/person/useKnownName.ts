import { communityStore } from '#communities/joined/communityStore.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { findMember } from '#people/members/useMember.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** What somebody in a room is called elsewhere too. The media server may know them by another name. */
export function useKnownName(identity: string, name: string): string {
  const { use } = useShell();
  return useStoreValue(use(communityStore), () => findMember(use, identity)?.displayName) || name;
}
