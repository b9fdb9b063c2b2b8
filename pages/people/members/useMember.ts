import { useEffect } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { findAmong } from '#core/people/findAmong.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { Shell } from '#shell/kernel/shell.ts';
import { pastMembers } from './pastMembers.ts';

function findKnown(communities: readonly WorkspaceCommunity[], userId: string): WorkspaceMember | undefined {
  for (const { members } of communities) {
    const member = findAmong(members, userId);
    // Of the person's own membership everything but the name is known early.
    if (member?.displayName) return member;
  }
  return undefined;
}

/** What is known of somebody at this moment. Asks nobody. */
export const findMember = (use: Shell['use'], userId: string): WorkspaceMember | undefined =>
  findKnown(use(communityStore).getSnapshot(), userId) ?? use(pastMembers).getSnapshot().get(userId) ?? undefined;

/**
 * Somebody whom a list names: as one of the person's communities knows them, else as their profile does. Undefined until
 * that is known, and when their account is gone.
 */
export function useMember(userId: string): WorkspaceMember | undefined {
  const { use } = useShell();
  const known = useStoreValue(use(communityStore), communities => findKnown(communities, userId));
  const past = use(pastMembers);
  const isMissing = known === undefined;
  useEffect(() => {
    if (isMissing) void past.look([userId]);
  }, [past, isMissing, userId]);
  const found = useStoreValue(past, people => people.get(userId));
  return known ?? found ?? undefined;
}
