import { useOpenCommunityId } from '#communities/frame/useOpenCommunityId.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { RoleTag } from '#communities/roles/RoleTag.tsx';
import { getMemberRoles } from '#communities/rules/memberRoles.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';

/** What somebody is in the community on screen. What everybody there is goes without saying. */
export function RoleTags({ userId }: { userId: string }) {
  const openId = useOpenCommunityId();
  const roles = useShellValue(
    shell => shell.use(communityStore),
    communities => {
      const community = communities.find(({ id }) => id === openId);
      const member = community?.members.find(one => one.userId === userId);
      return member && community ? getMemberRoles(member, community).filter(role => !role.isDefault) : [];
    },
  );
  return roles.map(role => <RoleTag key={role.id} role={role} />);
}
