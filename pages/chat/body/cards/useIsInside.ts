import { communityStore } from '#communities/joined/communityStore.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';

/** Whether the person is a member of a community by now: they may have joined since its card was read. */
export function useIsInside(communityId: string | undefined): boolean {
  const { userId } = useShell();
  return useShellValue(
    ({ use }) => use(communityStore),
    communities =>
      communities.some(community => community.id === communityId && getCommunityAccess(userId, community).isMember),
  );
}
